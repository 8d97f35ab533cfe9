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

  // Place the sprite so that its pivot lies on the object's position: a pivot of {0.5, 0} is the middle of the
  // lower edge.
  Vec2 size = sprite_.size() / Screen::pixelsPerUnit;
  Vec2 lowerLeft = size * object().placement().pivot * -1;
  list.sprite(sprite_, {lowerLeft, lowerLeft + size}, color_);
}
