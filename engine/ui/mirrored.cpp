#include "engine/ui/mirrored.h"

#include "engine/draw/image.h"
#include "engine/draw/screen.h"

DESCRIBE_COMPONENT(Mirrored);

void Mirrored::follow() {
  auto picture = object().get<Image>();
  if (!picture) return;
  if (reflections_.empty())
    for (float x : {-1.f, 0.f, 1.f}) {
      if (x != 0) addReflection({x, 0});
      if (above_) addReflection({x, 1});
    }
  auto beside = bare_ ? bareSides() : picture->sprite();
  for (const auto& reflection : reflections_) {
    bool isBeside = reflection->object().scale().x < 0;
    reflection->setSprite(isBeside ? beside : picture->sprite());
  }
}

// Painted only where it is seen: it is as large as the screen.
Sprite Mirrored::bareSides() const {
  bool hasRoom = Screen::current().canvas().size().x > object().size().x;
  return hasRoom ? bare_->sprite() : Sprite();
}

// `side` counts in the picture's own widths and heights. The two overlap a little, so that no seam shows.
void Mirrored::addReflection(Vec2 side) {
  constexpr float overlap = 3;
  auto part = object().addChild();
  part->moveFirst();
  part->place({.anchorMin = side,
               .anchorMax = side + Vec2{1, 1},
               .position = side * -overlap,
               .scale = {side.x != 0 ? -1.f : 1.f, side.y != 0 ? -1.f : 1.f}});
  reflections_.push_back(part->add<Image>());
}
