// The base class of all popups. A popup is everything that the player opens and closes again: dialogs, and also
// windows that fill the screen.
//
// Derived classes get an Init function, and override the hooks OnCreate to OnRefresh where they need them. The
// template sets the public fields. Open and close popups by PopupManager (popup_manager.h).
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"
#include "game/ui/popups/refreshed.h"

// The layers on which popups open. The main scene has an object with the name of each.
ENUM(PopupContainerType,
     FullScreen,   // fills the screen and hides the popups below it
     TopScreen,    // a dialog; what is below it stays visible, but dimmed
     System = 3);  // above all others: confirmations, and messages about the connection

class PopupPage;

class Popup : public Component, public Refreshed {
 public:
  COMPONENT(Popup, Component);

  // "On top" means that no other popup is above this one.
  FIELD(containerType, PopupContainerType) = PopupContainerType::FullScreen;
  FIELD(useCloseButton, bool) = true;         // shows the scene's close button while the popup is on top
  FIELD(closeButtonPlace, Ref<SceneObject>);  // where the close button is shown; if it isn't set, at its usual place
  FIELD(useBackground, bool) = true;          // dims what is below the popup
  FIELD(isTransparentBackground, bool) = false;  // doesn't dim it, but still takes its touches away
  FIELD(resources, List<ResourceType>);       // the resource bar shows these while the popup is on top
  FIELD(IsHideTransparentInBack, bool) = false;  // hides the popup while another one is above it
  FIELD(showsLoading, bool) = false;          // the popup itself shows that the game is loading

  // Callers can add what has to happen when the popup closes. PopupManager has added the closing itself.
  Action<Ref<Popup>> CloseAction;
  // Runs when the player presses the scene's close button. After that it is cleared.
  Action<> ClickBackButtonAction;
  bool IsBack = false;  // hidden because another popup is above it

  void Close();
  // Waits until the popup has been closed.
  Task<> CloseTask() const { return _closeCommand.wait(); }
  // Shows the close button from now on. For popups that can't be closed before the player has done something.
  void AllowClosing();

  // Returns what the resource bar has to show: the `resources` of the open page, or those of the popup.
  const List<ResourceType>& Counters() const;
  // Returns the open page, or the popup itself if it has no pages.
  Ref<Component> Shown();
  // Returns the seconds since the popup was last shown.
  int GetShownSecond() const;

  // The hooks, in the order in which they run.
  virtual void OnCreate();   // once, before the popup is shown for the first time
  virtual void OnShow();     // each time when the popup becomes visible
  virtual void OnBack() {}   // another popup opens above this one
  virtual void OnHide() {}   // each time when the popup is hidden by another one
  virtual void OnFront() {}  // the popup above has closed, so this one is on top again
  virtual void OnClose() {}  // once, before the popup is destroyed

 private:
  friend class PopupManager;
  friend class PopupPage;

  double _startShowTime = 0;    // when the popup was last shown, by gameClock.now()
  Command _closeCommand;
  List<Ref<PopupPage>> _pages;  // the open pages; a page within another one comes after it
};
