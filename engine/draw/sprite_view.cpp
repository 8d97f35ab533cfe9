#include "engine/draw/sprite_view.h"

#include "engine/draw/screen.h"

DESCRIBE_COMPONENT(SpriteView);

void SpriteView::setSprite(const Sprite& sprite) {
  if (sprite_ == sprite) return;

  sprite_ = sprite;
  object().redraw();
}

void SpriteView::draw(DrawList& list) {
  if (!sprite_) return;

  // The object's pivot names the point of the sprite that lies on the object's position.
  Vec2 size = sprite_.size() / Screen::pixelsPerUnit;
  Vec2 lowerLeft = size * object().placement().pivot * -1;
  list.sprite(sprite_, {lowerLeft, lowerLeft + size}, color_);
}
