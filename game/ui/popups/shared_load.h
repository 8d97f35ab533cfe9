// Downloads a content package that has popups of its own, for example the look of an event. All callers share one
// download. When it has arrived, its popups can be opened by PopupManager, until Clear() is called.
//
//   auto look = co_await _load->GetInfoTask(path, untilDestroyed(), handler);
//   if (!look) co_return;
//
// `Look` is the class of the package. It needs a function Popups(), which returns the templates of its popups.
#pragma once
#include "game/core/content/addressables_utility.h"
#include "game/ui/popups/popup_loader.h"

template <class Look>
class SharedLoad : public Object {
 public:
  Action<> LoadedAction;

  // Returns the package, or null if it hasn't been loaded.
  const Ptr<Look>& Info() const { return _info; }

  // Returns the package, and loads it first if necessary. Returns null if the download has failed; the next call
  // tries again. `cancellation` ends only the wait of this caller. `handler` shows the progress and may be null.
  Task<Ptr<Look>> GetInfoTask(Text path, Cancellation cancellation, Ptr<AddressableHandler> handler) {
    if (_info) co_return _info;

    if (handler) handler->Set(_handler->Handles());
    bool isLoading = _loadInfoTask && !_loadInfoTask->isDone();
    if (!isLoading) _loadInfoTask = share(Load(path));
    co_return co_await orCancelled(*_loadInfoTask, cancellation);
  }

  // Removes the package and its popups. If the download still runs, its result is ignored.
  void Clear() {
    if (_info) PopupLoader::Instance().RemovePopups(_info->Popups());
    _info = nullptr;
    _loadInfoTask.reset();
    _handler = make<AddressableHandler>();
  }

 private:
  Task<Ptr<Look>> Load(Text path) {
    auto handler = _handler;
    auto info = co_await AddressablesUtility::DownloadAsync<Look>(path, {}, handler);

    bool wasCleared = handler != _handler;
    if (!info || wasCleared) co_return nullptr;

    _info = info;
    PopupLoader::Instance().AddPopups(info->Popups());
    LoadedAction();
    co_return info;
  }

  Ptr<Look> _info;
  std::optional<Later<Ptr<Look>>> _loadInfoTask;
  Ptr<AddressableHandler> _handler = make<AddressableHandler>();
};
