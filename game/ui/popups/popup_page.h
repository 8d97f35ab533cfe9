// The base class of pages. A page is the content of one tab of a popup, for example the shop in the main menu.
// The class Tabs (game/ui/widgets/tabs.h) switches between the pages.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"
#include "game/ui/popups/refreshed.h"

class Popup;

class PopupPage : public Component, public Refreshed {
 public:
  COMPONENT(PopupPage, Component);

  FIELD(resources, List<ResourceType>);  // the resource bar shows these while the page is open
  Action<> CompleteInitAction;           // runs when the main menu has set up the page

  bool IsShow() const { return _isShow; }
  // Shows or hides the page, and calls OnOpen or OnClose if this changes anything.
  virtual void Show(bool state);

  virtual void OnOpen() {}   // the page has been opened
  virtual void OnClose() {}  // the page has been closed
  virtual void OnFront() {}  // the page is open, and the popup above it has closed

  void activated() override;
  void deactivated() override;

 private:
  bool _isShow = false;
  Ref<Popup> _popup;  // the popup around the page
};
