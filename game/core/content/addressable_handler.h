// AddressableHandler shows the progress of several downloads that belong together:
//
//   auto handler = make<AddressableHandler>();
//   run(AddressablesUtility::GetLocation(keyword, {}, handler));
//   _slider->setValue(handler->GetPercent());      // in each frame
#pragma once
#include "engine/content/content.h"

class AddressableHandler {
 public:
  using Downloads = List<Ptr<ContentDownload>>;

  // Returns the progress from 0 to 1, or 0 if there are no downloads. This is 1 minus what each download still
  // misses, but at least 0. For two downloads at 70 % and 80 %, it is 1 - 0.3 - 0.2 = 0.5.
  float GetPercent() const;
  bool IsEmpty() const { return _handles->empty(); }

  // AddressablesUtility adds a download when it begins, and removes it when it ends.
  void Add(const Ptr<ContentDownload>& handle) {
    if (!_handles->has(handle)) _handles->push_back(handle);
  }
  void Remove(const Ptr<ContentDownload>& handle) { std::erase(*_handles, handle); }
  void Clear() { _handles->clear(); }

  const Ptr<Downloads>& Handles() const { return _handles; }
  // Makes the handler show the progress of these downloads. The caller can add others to the list later.
  void Set(Ptr<Downloads> handles) { _handles = std::move(handles); }

 private:
  Ptr<Downloads> _handles = make<Downloads>();
};
