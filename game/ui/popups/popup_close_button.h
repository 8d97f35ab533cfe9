// A button inside a popup that closes it, beside the scene's own close button.
#pragma once
#include <functional>

#include "engine/scene/component.h"

class PopupCloseButton : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(PopupCloseButton, Component);

  void SetClick(std::function<void()> action) { _clickButtonAction = std::move(action); }

  void created() override;
  void destroyed() override { _clickButtonAction = nullptr; }

 private:
  std::function<void()> _clickButtonAction;
};
