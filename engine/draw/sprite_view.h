// A sprite in the world: 64 of its pixels are one unit. A negative scale mirrors it.
#pragma once
#include "engine/draw/colored.h"
#include "engine/draw/draw_list.h"

class SpriteView : public Colored {
 public:
  COMPONENT(SpriteView, Colored);

  const Sprite& sprite() const { return sprite_; }
  void setSprite(const Sprite& sprite);
  void draw(DrawList& list) override;

 private:
  FIELD(sprite_, Sprite);
};
