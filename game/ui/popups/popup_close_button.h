// Makes a button within a popup close that popup. Templates add it to the button.
#pragma once
#include <functional>

#include "engine/scene/component.h"

class PopupCloseButton : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(PopupCloseButton, Component);

  // PopupManager sets the action when it opens the popup.
  void SetClick(std::function<void()> action) { _clickButtonAction = std::move(action); }

  void created() override;
  void destroyed() override { _clickButtonAction = nullptr; }

 private:
  std::function<void()> _clickButtonAction;
};
