// The open popups, one above the other. Everything that opens, finds or closes a popup does it here, by the popup's
// type:
//
//   auto popup = PopupManager::Open<ShopPopup>();
//   if (!popup) co_return;                       // no such template (yet)
//   popup->Init(goods);
//   co_await popup->CloseTask();
//
// A type means exactly that type, not what derives from it.
#pragma once
#include "game/core/singleton.h"
#include "game/ui/popups/popup.h"

class PopupManager : public Singleton<PopupManager> {
 public:
  // Opens a popup above all others. With `isOnce` the one that is open already is returned as it is.
  template <class T>
  static Ref<T> Open(bool isOnce = false) {
    return As<T>(Instance().Create(T::type(), isOnce));
  }
  // Closes the oldest open popup of this type.
  template <class T>
  static void Close() {
    Instance().CloseFirst(T::type());
  }
  // The newest open popup of this type, or none.
  template <class T>
  static Ref<T> Get() {
    return As<T>(Instance().Find(T::type()));
  }

  // The player's state has been fetched anew: every open popup shows it.
  static void Refresh();
  static void CloseAll(const List<Ref<Popup>>& except = {});
  // Whether a popup that closes now does so with all others, and not because the player is done with it.
  static bool IsClosingAll() { return Instance()._isClosingAll; }
  static Ref<Popup> GetLastPopup();
  // Shows or hides the scene's close button as the top popup wants it.
  static void ShowBackButton();
  // The counters of what is in front; none without a popup.
  static const List<ResourceType>& Counters();

  // Raised each time a popup appears, also from under another one.
  static inline Action<Ref<Popup>> ShowAction;

 private:
  template <class T>
  static Ref<T> As(const Ref<Popup>& popup) {
    return static_cast<T*>(popup.get());
  }

  Ref<Popup> Create(const Type& type, bool isOnce);
  Ref<Popup> Find(const Type& type) const;
  void CloseFirst(const Type& type);
  void Close(Ref<Popup> popup);

  void Show(const Ref<Popup>& popup, bool state);
  void ShowDownFromTop();
  void FollowTop();
  void SetBackPopup(Ref<Popup> popup);
  bool IsOpen(const Ref<Popup>& popup) const { return _popups.has(popup); }

  List<Ref<Popup>> _popups;             // in the order of opening: the last one is the top
  bool _isClosingAll = false;
};
