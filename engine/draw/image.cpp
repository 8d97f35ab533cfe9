#include "engine/draw/image.h"

DESCRIBE_COMPONENT(Image);
DESCRIBE_COMPONENT(ColorBox);

namespace {
// The height at which a button or slot has the full border of its sprite.
constexpr float fullBorderHeight = 120;
constexpr float smallestBorderScale = 0.5f, largestBorderScale = 1.25f;

// Returns how wide a frame's border is compared with the border of its sprite, if the template doesn't say it. Low
// buttons and slots have a thinner border. Panels always have the full one.
float usualBorderScale(const Sprite& sprite, float height) {
  const auto& path = sprite.path();
  bool isSlot = path.starts_with("slots/");
  bool isButton = path.find("/button") != path.npos;
  if (!isSlot && !isButton) return 1;

  return std::clamp(height / fullBorderHeight, smallestBorderScale, largestBorderScale);
}

// Returns the largest box in the middle of `room` that has the same proportions as `contentSize`.
Box fittingBox(const Box& room, Vec2 contentSize) {
  Vec2 roomSize = room.size();
  float scale = std::min(roomSize.x / contentSize.x, roomSize.y / contentSize.y);
  Vec2 half = contentSize * scale / 2;
  return {room.centre() - half, room.centre() + half};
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

// Returns the scale of the border for a frame of this height. The attribute `corner` of a template replaces the
// usual scale.
float Image::borderScale(float height) const {
  bool isSetByTemplate = corner_ > 0;
  return isSetByTemplate ? corner_ : usualBorderScale(sprite_, height);
}

// Returns the grey version of the sprite if the colour must replace the sprite's own colours (dyes_). White is the
// default colour, and changes nothing.
Sprite Image::shownSprite() const {
  bool isDyed = dyes_ && color_.withAlpha(1) != Color{};
  return isDyed ? sprite_.grey() : sprite_;
}

void Image::draw(DrawList& list) {
  if (!sprite_ || color_.a <= 0) return;
  Box box = object().box();

  bool isFrame = sprite_.inset() > 0 && fill_ == FillMode::whole;
  if (isFrame) {
    float height = box.size().y;
    list.frame(sprite_, box, color_, borderScale(height));
    return;
  }

  Vec2 spriteSize = sprite_.size();
  bool hasSize = spriteSize.x > 0 && spriteSize.y > 0;
  if (keepAspect_ && hasSize) box = fittingBox(box, spriteSize);

  // DrawList multiplies the sprite's colours by color_. This tints the sprite. If dyes_ is set, shownSprite() is
  // grey, so the result only has the colour of color_.
  list.sprite(shownSprite(), box, color_, {fill_, fillAmount_, fillReversed_});
}

void ColorBox::draw(DrawList& list) {
  if (isBackdrop_) list.backdrop(object().box(), color_);
  else list.rectangle(object().box(), color_);
}
