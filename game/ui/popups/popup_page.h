// One tab of a popup: home, hero, map, shop or clan in the main menu, and the tabs of other popups.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"
#include "game/ui/popups/refreshed.h"

class Popup;

class PopupPage : public Component, public Refreshed {
 public:
  COMPONENT(PopupPage, Component);

  FIELD(resources, List<ResourceType>);            // counters in the resource bar while the page is in front
  Action<> CompleteInitAction;                     // the owning popup runs it once the page is set up

  bool IsShow() const { return _isShow; }
  virtual void Show(bool state);
  // The page's popup is the top one again.
  virtual void OnFront() {}
  virtual void OnOpen() {}
  virtual void OnClose() {}

  void activated() override;
  void deactivated() override;

 private:
  bool _isShow = false;
  Ref<Popup> _popup;
};
