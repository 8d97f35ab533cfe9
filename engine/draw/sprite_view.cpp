#include "engine/draw/sprite_view.h"

#include "engine/draw/screen.h"

DESCRIBE_COMPONENT(SpriteView);

void SpriteView::setSprite(const Sprite& sprite) {
  if (sprite_ == sprite) return;
  sprite_ = sprite;
  object().redraw();
}

// The object's pivot is the picture's, too.
void SpriteView::draw(DrawList& list) {
  if (!sprite_) return;
  Vec2 size = sprite_.size() / Screen::pixelsPerUnit, corner = size * object().placement().pivot * -1;
  list.sprite(sprite_, {corner, corner + size}, color_);
}
