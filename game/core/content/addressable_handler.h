// Follows a group of content downloads, so that a screen can show how far they are.
#pragma once
#include "engine/content/content.h"

class AddressableHandler {
 public:
  using Downloads = List<Ptr<ContentDownload>>;

  const Ptr<Downloads>& Handles() const { return _handles; }
  // Watches a list that somebody else fills.
  void Set(Ptr<Downloads> handles) { _handles = std::move(handles); }
  void Add(const Ptr<ContentDownload>& handle) {
    if (!_handles->has(handle)) _handles->push_back(handle);
  }
  void Remove(const Ptr<ContentDownload>& handle) { std::erase(*_handles, handle); }
  void Clear() { _handles->clear(); }
  bool IsEmpty() const { return _handles->empty(); }
  // From 0 to 1. What is missing of each download is added up: two that are half done give 0.
  float GetPercent() const;

 private:
  Ptr<Downloads> _handles = make<Downloads>();
};
