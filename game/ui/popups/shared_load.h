// The one download of a look with popups of its own (an event's, the duels', the tower's), which all who ask share. Its
// popups can be opened from its arrival until it is cleared.
#pragma once
#include "game/core/content/addressables_utility.h"
#include "game/ui/popups/popup_loader.h"

template <class Look>
class SharedLoad : public Object {
 public:
  Action<> LoadedAction;

  const Ptr<Look>& Info() const { return _info; }

  // None when it can't be had; the next one who asks tries again. A cancellation ends only this caller's wait.
  Task<Ptr<Look>> GetInfoTask(Text path, Cancellation cancellation, Ptr<AddressableHandler> handler) {
    if (_info) co_return _info;
    if (handler) handler->Set(_handler->Handles());
    if (!_loadInfoTask || _loadInfoTask->isDone()) _loadInfoTask = share(Load(path));
    co_return co_await orCancelled(*_loadInfoTask, cancellation);
  }

  // A download that is still under way yields nothing any more.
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
    bool isCleared = handler != _handler;
    if (!info || isCleared) co_return nullptr;
    _info = info;
    PopupLoader::Instance().AddPopups(info->Popups());
    LoadedAction();
    co_return info;
  }

  Ptr<Look> _info;
  std::optional<Later<Ptr<Look>>> _loadInfoTask;
  Ptr<AddressableHandler> _handler = make<AddressableHandler>();
};
