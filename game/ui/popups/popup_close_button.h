// Closes a popup when the player presses a button in it. Templates add this component to the button.
#pragma once
#include <functional>

#include "engine/scene/component.h"

class PopupCloseButton : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(PopupCloseButton, Component);

  // Sets what the button does. PopupManager calls this when it opens the popup.
  void SetClick(std::function<void()> action) { _clickButtonAction = std::move(action); }

  void created() override;
  void destroyed() override { _clickButtonAction = nullptr; }

 private:
  std::function<void()> _clickButtonAction;
};
