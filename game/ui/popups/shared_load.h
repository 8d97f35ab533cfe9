// Downloads a content package with additional popups, for example those of an event. If several callers need the
// package at the same time, it is downloaded only once. After the download, PopupManager can open its popups
// until Clear() is called.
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

  // Returns the package, and downloads it from `path` first if necessary. Returns null if the download fails. The
  // next call then tries again.
  // - `cancellation` only ends the waiting. The download continues, because other callers may need it.
  // - `handler` gets the progress, and may be null.
  Task<Ptr<Look>> GetInfoTask(Text path, Cancellation cancellation, Ptr<AddressableHandler> handler) {
    if (_info) co_return _info;

    if (handler) handler->Set(_handler->Handles());  // shows the progress of the shared download
    bool isLoading = _loadInfoTask && !_loadInfoTask->isDone();
    if (!isLoading) _loadInfoTask = share(Load(path));
    co_return co_await orCancelled(*_loadInfoTask, cancellation);
  }

  // Removes the package and the templates of its popups. If the download is still running, its result will be
  // ignored.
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
