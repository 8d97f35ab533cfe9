#include "engine/ui/mirrored.h"

#include "engine/draw/image.h"
#include "engine/draw/screen.h"

DESCRIBE_COMPONENT(Mirrored);

// Gives the copies the sprite that the picture has now.
void Mirrored::updateCopies() {
  auto picture = object().get<Image>();
  if (!picture) return;
  if (copies_.empty()) addCopies();

  // `bare_` shows the same scenery without the things that must not appear twice, such as those on the ground of an
  // event map. Only the copies at the sides need it. Of the copy above the picture, which is upside down, only a
  // strip with the upper edge of the scenery can be seen.
  Sprite spriteAtSides = bare_ ? bareSprite() : picture->sprite();
  for (const auto& [image, isAtSide] : copies_) {
    image->setSprite(isAtSide ? spriteAtSides : picture->sprite());
    image->setColor(picture->color());
  }
}

// Returns the sprite for the copies to the left and right of the picture. Returns an empty sprite if the picture
// is as wide as the screen: nobody would see these copies, and painting such a large sprite takes long.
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

// Adds a mirrored copy of the picture beside it or above it: with {-1, 0} to the left, with {0, 1} above the
// picture, with {1, 1} at its upper right.
void Mirrored::addCopy(Vec2 direction) {
  constexpr float overlap = 3;  // in pixels, so that there is no gap between the picture and its copy

  bool isAtSide = direction.x != 0;
  Vec2 scale{1, 1};
  if (isAtSide) scale.x = -1;
  if (direction.y != 0) scale.y = -1;

  // Anchors from {0, 0} to {1, 1} cover the picture itself. Shifted by 1, they cover an area of the same size
  // next to it.
  auto copy = object().addChild();
  copy->moveFirst();
  copy->place(
      {.anchorMin = direction, .anchorMax = direction + Vec2{1, 1}, .position = direction * -overlap, .scale = scale});
  copies_.push_back({copy->add<Image>(), isAtSide});  // the copies at the sides can get another sprite
}
