// Shows a sprite in the world, where 64 of its pixels (Screen::pixelsPerUnit) are one unit. Unlike an Image it
// ignores the object's rectangle: to change its size, scale the object. A negative scale mirrors the sprite.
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
