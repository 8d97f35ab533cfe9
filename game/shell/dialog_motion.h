// How a dialog comes up: its panel grows into place, its rows follow one after the other.
#pragma once
#include "engine/scene/component.h"

class DialogMotion : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(DialogMotion, Component);

  void started() override;             // once: coming back from under another dialog is no opening
};
