// The icons of the tabs in the arena dialog. They are a part of IconSetting, a settings file that comes with the
// game.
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
