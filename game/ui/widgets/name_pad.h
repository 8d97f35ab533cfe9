// Sets the colour of the image on the same object.
#pragma once
#include "engine/core/color.h"
#include "engine/scene/component.h"

class NamePad : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(NamePad, Component);

  FIELD(color, Color);

  void changeColor();
  void started() override { changeColor(); }
};
