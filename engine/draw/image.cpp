#include "engine/draw/image.h"

DESCRIBE_COMPONENT(Image);
DESCRIBE_COMPONENT(ColorBox);

namespace {
constexpr float fullCornerHeight = 120, smallestCorner = 0.5f, largestCorner = 1.25f;

// Panels keep the border's own width; buttons and slots scale it with their height.
float cornerScale(const Sprite& sprite, float height) {
  const auto& path = sprite.path();
  bool scales = path.starts_with("slots/") || path.find("/button") != path.npos;
  return scales ? std::clamp(height / fullCornerHeight, smallestCorner, largestCorner) : 1;
}
}  // namespace

void Image::created() {
  if (nativeSize_) useNativeSize();
}

void Image::setSprite(const Sprite& sprite) {
  if (sprite_ == sprite) return;
  sprite_ = sprite;
  if (nativeSize_) useNativeSize();
  object().redraw();
}

void Image::setFill(FillMode mode) {
  fill_ = mode;
  object().redraw();
}

void Image::setFillAmount(float share) {
  if (fillAmount_ == share) return;
  fillAmount_ = share;
  object().redraw();
}

void Image::useNativeSize() {
  if (sprite_.exists()) object().setSize(sprite_.size());
}

void Image::draw(DrawList& list) {
  if (!sprite_ || color_.a <= 0) return;
  Box box = object().box();
  Vec2 size = box.size(), own = sprite_.size();
  if (sprite_.inset() > 0 && fill_ == FillMode::whole) {
    list.frame(sprite_, box, color_, corner_ > 0 ? corner_ : cornerScale(sprite_, size.y));
    return;
  }
  if (keepAspect_ && own.x > 0 && own.y > 0) {
    Vec2 half = own * std::min(size.x / own.x, size.y / own.y) / 2;
    box = {box.centre() - half, box.centre() + half};
  }
  list.sprite(sprite_, box, color_, {fill_, fillAmount_, fillReversed_});
}

void ColorBox::draw(DrawList& list) { list.rectangle(object().box(), color_); }
