// Shows a text, such as the player's id, with a button that copies it.
#pragma once
#include "engine/scene/component.h"

class Button;
class Label;

class CopyPad : public Component {
 public:
  COMPONENT(CopyPad, Component);

  // Shows `prefix` and `text` in the label. The button copies only `text`.
  void Init(const Text& text, const Text& prefix);
  // Sets the function that copies the text when the player presses the button.
  void SetClick(std::function<void(const Text&)> action) { _clickAction = std::move(action); }

 private:
  FIELD(_valueText, Ref<Label>);
  FIELD(_copyButton, Ref<Button>);
  std::function<void(const Text&)> _clickAction;
};
