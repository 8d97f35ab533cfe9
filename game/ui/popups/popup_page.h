// One tab of a dialog: home, hero, map, shop or clan in the main menu, and the tabs of other dialogs.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"
#include "game/ui/popups/refreshed.h"

class PopupPage : public Component, public Refreshed {
 public:
  COMPONENT(PopupPage, Component);

  Action<> CompleteInitAction;          // the owning dialog runs it once the page is set up

  bool IsShow() const { return _isShow; }
  virtual void Show(bool state);
  // The counters that the page wants; none unless it says so.
  virtual void SetResourceBar();
  // The page's dialog is the top one again.
  virtual void OnFront();
  virtual void OnOpen() {}
  virtual void OnClose() {}

 private:
  bool _isShow = false;
};
