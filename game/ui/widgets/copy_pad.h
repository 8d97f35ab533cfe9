// A line with an id that can be copied.
#pragma once
#include "engine/scene/component.h"

class Button;
class Label;

class CopyPad : public Component {
 public:
  COMPONENT(CopyPad, Component);

  // Shows both; only the text is handed over for copying.
  void Init(const Text& text, const Text& prefix);
  void SetClick(std::function<void(const Text&)> action) { _clickAction = std::move(action); }

 private:
  FIELD(_valueText, Ref<Label>);
  FIELD(_copyButton, Ref<Button>);
  std::function<void(const Text&)> _clickAction;
};
