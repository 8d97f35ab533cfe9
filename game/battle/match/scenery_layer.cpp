#include "game/battle/match/scenery_layer.h"

#include "engine/draw/image.h"

DESCRIBE_COMPONENT(SceneryLayer);

namespace {
constexpr float overlap = 0.002f;                // of its width: hides the seams
}

void SceneryLayer::created() {
  Vec2 room = object().size(), size = sprite.size() * (room.x / sprite.size().x);
  for (float side : {-1.f, 1.f, 0.f}) {
    auto picture = object().addChild("picture");
    picture->place({.position = {side * size.x * (1 - overlap), (size.y - room.y) / 2},
                    .size = size,
                    .scale = {side == 0 ? 1.f : -1.f, 1}});
    picture->add<Image>()->setSprite(sprite);
  }
}
