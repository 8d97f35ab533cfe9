// What has a colour of its own: a picture, a text, a box, and a tint over all that hangs below it.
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
