// A popup, or a full screen: everything that the player opens and leaves again. Its template says on which layer it
// opens and what belongs to it; the stack (popup_manager.h) shows it, hides it under others and closes it.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"
#include "game/ui/popups/refreshed.h"

// The layers of popups, by the names of their objects in the main scene.
ENUM(PopupContainerType,
     FullScreen,                   // covers everything: what lies below is hidden
     TopScreen,                    // over the full screens, on a dimmed background
     System = 3);                  // over all others: confirmations, waiting for the connection

class PopupPage;

class Popup : public Component, public Refreshed {
 public:
  COMPONENT(Popup, Component);

  FIELD(useCloseButton, bool) = true;              // the scene's close button is there while this is the top popup
  FIELD(useBackground, bool) = true;
  FIELD(isTransparentBackground, bool) = false;    // the background only keeps taps from what lies below
  FIELD(containerType, PopupContainerType) = PopupContainerType::FullScreen;
  FIELD(resources, List<ResourceType>);            // counters in the resource bar while this is the top popup
  FIELD(IsHideTransparentInBack, bool) = false;    // hidden while another popup lies over it
  FIELD(showsLoading, bool) = false;               // no other sign has to tell that the game is at something
  FIELD(closeButtonPlace, Ref<SceneObject>);       // where the scene's close button stands; else at its usual place

  // Closes the popup when it is run: the stack's own close comes first, then what callers have added.
  Action<Ref<Popup>> CloseAction;
  // Runs once, at the next press of the scene's close button.
  Action<> ClickBackButtonAction;
  bool IsBack = false;                             // hidden under another popup

  void Close();
  // For those that hold the player until he has done something: he has, or it can't be done.
  void AllowClosing();
  // Waits until the popup has left the stack; over at once when it has.
  Task<> CloseTask() const { return _closeCommand.wait(); }
  // What the resource bar shows while this is in front: its own counters, or those of the page that it shows.
  const List<ResourceType>& Counters() const;
  // The page that it shows, or else the popup itself.
  Ref<Component> Shown();
  // Whole seconds since it was last shown.
  int GetShownSecond() const;

  virtual void OnCreate();
  virtual void OnClose() {}
  virtual void OnShow();
  virtual void OnHide() {}
  virtual void OnFront() {}                        // the popup above has closed
  virtual void OnBack() {}                         // another one opens above

 private:
  friend class PopupManager;
  friend class PopupPage;
  double _startShowTime = 0;
  Command _closeCommand;
  List<Ref<PopupPage>> _pages;                     // those that are shown; a page inside another one comes after it
};
