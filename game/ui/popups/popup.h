// The base class of all popups: dialogs, and also windows that fill the whole screen.
//
// Derived classes usually have an Init function, and override hooks such as OnCreate or OnRefresh. The template
// sets the public fields. Use PopupManager (popup_manager.h) to open and close popups.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"
#include "game/ui/popups/refreshed.h"

// The layers on which popups open. Each layer is an object of the main scene with the same name.
ENUM(PopupContainerType,
     FullScreen,   // fills the screen and hides the popups below it
     TopScreen,    // a dialog; what is below it stays visible, but dimmed
     System = 3);  // above all others: confirmations, and messages about the connection

class PopupPage;

class Popup : public Component, public Refreshed {
 public:
  COMPONENT(Popup, Component);

  // Settings of the popup, from its template. "On top" means that no other popup is above this one.
  FIELD(containerType, PopupContainerType) = PopupContainerType::FullScreen;
  FIELD(useCloseButton, bool) = true;            // shows the scene's close button while the popup is on top
  FIELD(closeButtonPlace, Ref<SceneObject>);     // where the close button is shown; null means its usual place
  FIELD(useBackground, bool) = true;             // dims what is below the popup
  FIELD(isTransparentBackground, bool) = false;  // only blocks touches below the popup, without dimming anything
  FIELD(resources, List<ResourceType>);          // the resource bar shows these while the popup is on top
  FIELD(IsHideTransparentInBack, bool) = false;  // hides the popup while any other popup is above it
  FIELD(showsLoading, bool) = false;             // the popup itself shows that the game is loading

  // Runs when the popup closes. To run something of your own then, call CloseAction.add(…). Never call set(): it
  // would remove the callback by which PopupManager closes the popup.
  Action<Ref<Popup>> CloseAction;
  // Runs once, when the player presses a close button. Its callbacks are removed after that.
  Action<> ClickBackButtonAction;

  void Close();
  // Does what a press on a close button does: runs ClickBackButtonAction, and closes the popup.
  void CloseByButton();
  // Waits until the popup has been closed.
  Task<> CloseTask() const { return _closeCommand.wait(); }
  // Shows the close button. Use it for a popup that the player can't close at first, for example before
  // choosing a name.
  void AllowClosing();

  // Returns the resources that the resource bar shows for this popup: those of the open page, or the popup's own
  // if no page is open.
  const List<ResourceType>& Counters() const;
  // Returns the open page, or the popup itself if it has no pages.
  Ref<Component> Shown();
  // Returns the seconds since the popup was last shown.
  int GetShownSecond() const;

  // Hooks that derived classes can override. Overrides of OnCreate and OnShow must also call the function of this
  // class. A popup is hidden when another one fills the screen above it. If IsHideTransparentInBack is true, any
  // popup above it hides it.
  virtual void OnCreate();   // once, before the popup is shown for the first time
  virtual void OnShow();     // each time when the popup becomes visible
  virtual void OnBack() {}   // another popup opens above this one
  virtual void OnHide() {}   // the popup has been hidden by another one
  virtual void OnFront() {}  // the popup above this one has closed, so this one is on top again
  virtual void OnClose() {}  // once, before the popup is destroyed

 private:
  friend class PopupManager;
  friend class PopupPage;

  bool IsBack = false;          // another popup has hidden this one, and it hasn't been on top since then
  double _startShowTime = 0;    // when the popup was last shown, by gameClock.now()
  Command _closeCommand;
  List<Ref<PopupPage>> _pages;  // the open pages; a page within another one comes after it
};
