// Shows a text, such as the player's id, with a button that copies it.
#pragma once
#include "engine/scene/component.h"

class Button;
class Label;

class CopyPad : public Component {
 public:
  COMPONENT(CopyPad, Component);

  // The label shows the prefix and the text, but only the text is copied.
  void Init(const Text& text, const Text& prefix);
  // The action has to copy the text that it is given.
  void SetClick(std::function<void(const Text&)> action) { _clickAction = std::move(action); }

 private:
  FIELD(_valueText, Ref<Label>);
  FIELD(_copyButton, Ref<Button>);
  std::function<void(const Text&)> _clickAction;
};
