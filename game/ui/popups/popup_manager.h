// Opens, finds and closes popups. Each popup is named by its class:
//
//   auto popup = PopupManager::Open<ShopPopup>();
//   if (!popup) co_return;                       // there is no template for this class (yet)
//   popup->Init(goods);
//   co_await popup->CloseTask();
//
// The open popups form a stack: a new popup opens above all others. Close<T> and Get<T> find only popups whose class
// is exactly T, and not a derived class.
#pragma once
#include "game/core/singleton.h"
#include "game/ui/popups/popup.h"

class PopupManager : public Singleton<PopupManager> {
 public:
  // Opens a popup above all others. If `isOnce` is set and such a popup is open already, returns that one unchanged.
  template <class T>
  static Ref<T> Open(bool isOnce = false) {
    return As<T>(Instance().Create(T::type(), isOnce));
  }
  // Returns the newest open popup of this class, or null.
  template <class T>
  static Ref<T> Get() {
    return As<T>(Instance().Find(T::type()));
  }
  // Closes the oldest open popup of this class.
  template <class T>
  static void Close() {
    Instance().CloseFirst(T::type());
  }
  static void CloseAll(const List<Ref<Popup>>& except = {});
  // Returns true while CloseAll runs. So a popup can tell that the player hasn't closed it.
  static bool IsClosingAll() { return Instance()._isClosingAll; }

  // Returns the popup on top, or null.
  static Ref<Popup> GetLastPopup();
  // Returns what the resource bar has to show for the popup on top.
  static const List<ResourceType>& Counters();
  // Shows or hides the scene's close button, depending on Popup::useCloseButton of the popup on top.
  static void ShowBackButton();

  // Calls OnRefresh for all open popups. Call it when the player's state has been fetched again.
  static void Refresh();

  // Runs each time when a popup becomes visible, also if it was hidden under another one before.
  static inline Action<Ref<Popup>> ShowAction;

 private:
  template <class T>
  static Ref<T> As(const Ref<Popup>& popup) {
    return static_cast<T*>(popup.get());
  }

  // Opening and closing.
  Ref<Popup> Create(const Type& type, bool isOnce);
  Ref<Popup> Find(const Type& type) const;
  void CloseFirst(const Type& type);
  void Close(Ref<Popup> popup);
  bool IsOpen(const Ref<Popup>& popup) const { return _popups.has(popup); }

  // Showing the right parts of the stack.
  void Show(const Ref<Popup>& popup, bool state);
  void ShowDownFromTop();
  void FollowTop();
  void SetBackPopup(Ref<Popup> popup);

  List<Ref<Popup>> _popups;  // in the order in which they were opened; the last one is on top
  bool _isClosingAll = false;
};
