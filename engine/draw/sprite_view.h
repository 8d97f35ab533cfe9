// A sprite in the world: 64 of its pixels are one unit. A negative scale mirrors it.
#pragma once
#include "engine/draw/draw_list.h"
#include "engine/scene/component.h"

class SpriteView : public Component {
 public:
  COMPONENT(SpriteView, Component);

  const Sprite& sprite() const { return sprite_; }
  void setSprite(const Sprite& sprite);
  const Color& color() const { return color_; }
  void setColor(const Color& color);
  float alpha() const { return color_.a; }
  void setAlpha(float alpha) { setColor(color_.withAlpha(alpha)); }

  void draw(DrawList& list) override;

 private:
  FIELD(sprite_, Sprite);
  FIELD(color_, Color);
};
