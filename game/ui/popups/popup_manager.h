// Opens, finds and closes popups. Pass the class of the popup in angle brackets:
//
//   auto popup = PopupManager::Open<ShopPopup>();
//   if (!popup) co_return;                       // the game's content has no template file for this popup
//   popup->Init(goods);
//   co_await popup->CloseTask();
//
// A new popup opens above all others. Close<T> and Get<T> only find popups whose class is exactly T, not those of
// a derived class.
#pragma once
#include "game/core/singleton.h"
#include "game/ui/popups/popup.h"

template <class T>
class TemplateOf;

class PopupManager : public Singleton<PopupManager> {
 public:
  // Opens a popup above all others. Returns null if there is no template file for it. If `isOnce` is true and a
  // popup of this class is already open, returns the open one and changes nothing.
  template <class T>
  static Ref<T> Open(bool isOnce = false) {
    return As<T>(Instance().Create(T::type(), isOnce));
  }
  // Returns the newest open popup of this class, or null.
  template <class T>
  static Ref<T> Get() {
    return As<T>(Instance().Find(T::type()));
  }
  // Closes a popup of this class. If several are open, it closes the oldest one. For the newest one, call
  // Get<T>()->Close().
  template <class T>
  static void Close() {
    Instance().CloseFirst(T::type());
  }
  static void CloseAll(const List<Ref<Popup>>& except = {});
  // Returns whether CloseAll is running. A popup can use this in OnClose to find out that the program closes it,
  // and not the player.
  static bool IsClosingAll() { return Instance()._isClosingAll; }

  // Returns the popup on top, or null.
  static Ref<Popup> GetLastPopup();
  // Returns the resources that the resource bar shows for the popup on top.
  static const List<ResourceType>& Counters();
  // Shows the scene's close button if the popup on top has set Popup::useCloseButton. Otherwise hides it.
  static void ShowBackButton();

  // Calls OnRefresh for all open popups. Call it when the player's state has been fetched again.
  static void Refresh();

  // Runs whenever a popup becomes visible: when it opens, and when the popup that has covered it closes.
  static inline Action<Ref<Popup>> ShowAction;

 private:
  template <class T>
  static Ref<T> As(const Ref<Popup>& popup) {
    return static_cast<T*>(popup.get());
  }

  // ---- Opening and closing
  Ref<Popup> Create(const Type& type, bool isOnce);
  Ref<Popup> OpenOnTop(const TemplateOf<Popup>& prefab);
  void CoverTop(const Ref<Popup>& top);
  void TellIsOnTop(const Ref<Popup>& top);
  void HideOthers();
  static void ConnectClosing(const Ref<Popup>& popup);
  Ref<Popup> Find(const Type& type) const;
  void CloseFirst(const Type& type);
  void Close(Ref<Popup> popup);
  bool IsOpen(const Ref<Popup>& popup) const { return _popups.has(popup); }

  // ---- Showing and hiding open popups
  static void Show(const Ref<Popup>& popup);
  static void Hide(const Ref<Popup>& popup);
  void ShowUncovered();
  void UpdateBackgroundAndBar();
  void SetBackPopup(const Ref<Popup>& popup) const;  // `popup` is the one on top
  Ref<Popup> FindBackgroundOwner(const Ref<Popup>& top) const;

  List<Ref<Popup>> _popups;  // in the order in which they were opened; the last one is on top
  bool _isClosingAll = false;
};
