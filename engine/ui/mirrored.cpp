#include "engine/ui/mirrored.h"

#include "engine/draw/image.h"
#include "engine/draw/screen.h"

DESCRIBE_COMPONENT(Mirrored);

// Shows the current sprite of the picture in all copies. If `bare_` is set, the copies to the left and right of
// the picture show that image's sprite instead.
void Mirrored::updateCopies() {
  auto picture = object().get<Image>();
  if (!picture) return;
  if (copies_.empty()) addCopies();

  Sprite spriteAtSides = bare_ ? bareSprite() : picture->sprite();
  for (const auto& copy : copies_) {
    bool isAtSide = copy->object().scale().x < 0;  // addCopy() flips only these copies horizontally
    copy->setSprite(isAtSide ? spriteAtSides : picture->sprite());
  }
}

// Returns the sprite for the copies at the sides. Returns an empty sprite if the picture is as wide as the screen:
// nobody would see the copies, and painting such a large sprite takes long.
Sprite Mirrored::bareSprite() const {
  bool hasRoom = Screen::current().canvas().size().x > object().size().x;
  return hasRoom ? bare_->sprite() : Sprite();
}

void Mirrored::addCopies() {
  for (float x : {-1.f, 0.f, 1.f}) {
    if (x != 0) addCopy({x, 0});
    if (above_) addCopy({x, 1});
  }
}

// `offset` counts in widths and heights of the picture: {-1, 0} is the copy to the left.
void Mirrored::addCopy(Vec2 offset) {
  constexpr float overlap = 3;  // in pixels, so that there is no gap between the picture and its copy

  auto copy = object().addChild();
  copy->moveFirst();
  copy->place({.anchorMin = offset,
               .anchorMax = offset + Vec2{1, 1},
               .position = offset * -overlap,
               .scale = {offset.x != 0 ? -1.f : 1.f, offset.y != 0 ? -1.f : 1.f}});
  copies_.push_back(copy->add<Image>());
}
