// The base class of all components that have a colour, such as Image, Label, ColorBox and Tint.
#pragma once
#include "engine/core/color.h"
#include "engine/scene/component.h"

class Colored : public Component {
 public:
  COMPONENT(Colored, Component);

  const Color& color() const { return color_; }
  void setColor(const Color& color);
  float alpha() const { return color_.a; }
  void setAlpha(float alpha) { setColor(color_.withAlpha(alpha)); }

  void draw(DrawList& list) override = 0;

 protected:
  FIELD(color_, Color);
};
