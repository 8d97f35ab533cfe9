// Sets the colour of the image on the same object.
#pragma once
#include "engine/core/color.h"
#include "engine/scene/component.h"

class NamePad : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(NamePad, Component);

  FIELD(color, Color);

  void changeColor();
  void started() override { changeColor(); }
};
