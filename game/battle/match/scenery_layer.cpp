#include "game/battle/match/scenery_layer.h"

#include "engine/draw/image.h"

DESCRIBE_COMPONENT(SceneryLayer);

namespace {
constexpr float overlap = 0.002f;  // the copies overlap by 0.2 % of their width, so that no gap is visible
}

// Creates three copies of the picture side by side: mirrored, normal, mirrored.
void SceneryLayer::created() {
  Vec2 room = object().size();
  Vec2 size = sprite.size() * (room.x / sprite.size().x);

  // The picture stands on the lower edge of this object. If the picture is 100 pixels taller than the object, its
  // centre is 50 pixels above the object's centre.
  float y = (size.y - room.y) / 2;

  // The middle picture is created last, so that it is drawn above the two mirrored copies.
  for (float side : {-1.f, 1.f, 0.f}) {
    float x = side * size.x * (1 - overlap);
    bool isMirrored = side != 0;
    float scaleX = isMirrored ? -1 : 1;
    auto picture = object().addChild("picture");
    picture->place({.position = {x, y}, .size = size, .scale = {scaleX, 1}});
    picture->add<Image>()->setSprite(sprite);
  }
}
