// How a dialog comes and goes: its panel grows into place, its rows follow one after the other; at the end it shrinks away.
#pragma once
#include "engine/scene/component.h"

class DialogMotion : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(DialogMotion, Component);

  void started() override;             // once: coming back from under another dialog is no opening
  // Right before the dialog is destroyed: only the panel's look stays for a moment, nothing on it lives on.
  void Leave(SceneObject& dialog);
};
