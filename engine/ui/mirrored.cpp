#include "engine/ui/mirrored.h"

#include "engine/draw/image.h"
#include "engine/draw/screen.h"

DESCRIBE_COMPONENT(Mirrored);

// Gives the copies the sprite and the colour that the picture has now.
void Mirrored::updateCopies() {
  auto picture = object().get<Image>();
  if (!picture) return;
  if (copies_.empty()) addCopies();

  // The copies at the sides can show a `bare` sprite: the same scenery without the things that must not appear
  // twice.
  Sprite spriteAtSides = bare_ ? bareSprite() : picture->sprite();
  for (const auto& [image, isAtSide] : copies_) {
    image->setSprite(isAtSide ? spriteAtSides : picture->sprite());
    image->setColor(picture->color());
  }
}

// Returns the sprite of the copies at the sides. It is empty if the picture is as wide as the screen: nobody would
// see these copies, and painting such a large sprite takes long.
Sprite Mirrored::bareSprite() const {
  bool hasRoomAtSides = Screen::current().canvas().size().x > object().size().x;
  return hasRoomAtSides ? bare_->sprite() : Sprite();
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
  bool isAbove = direction.y != 0;

  // A scale of -1 mirrors the copy.
  Vec2 scale(1, 1);
  if (isAtSide) scale.x = -1;
  if (isAbove) scale.y = -1;

  // Anchors from {0, 0} to {1, 1} cover the picture itself. Shifted by 1, they cover an area of the same size
  // next to it.
  auto copy = object().addChild();
  copy->moveFirst();  // behind the other objects in the scenery
  copy->place(
      {.anchorMin = direction, .anchorMax = direction + Vec2{1, 1}, .position = direction * -overlap, .scale = scale});
  copies_.push_back({copy->add<Image>(), isAtSide});  // updateCopies() chooses the sprite by isAtSide
}
