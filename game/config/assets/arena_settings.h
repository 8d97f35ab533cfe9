// The icons of the arena's tabs.
#pragma once
#include "engine/core/type.h"
#include "engine/draw/sprite.h"

struct ArenaMenuIcons {
  RECORD(ArenaMenuIcons);
  FIELD(fight, Sprite);
  FIELD(shop, Sprite);
  FIELD(leagues, Sprite);
  FIELD(tops, Sprite);
  FIELD(quest, Sprite);
};
