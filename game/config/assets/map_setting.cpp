/*
 * Looks up a boss's picture by linear search, so the first of duplicate keywords wins.
 */
#include "game/config/assets/map_setting.h"

DESCRIBE(PartMap);
DESCRIBE(SettingForMap);
DESCRIBE(MapSetting);

Sprite SettingForMap::GetPartSprite(std::string_view keyword) const {
  auto part = std::ranges::find(parts, keyword, &PartMap::keyword);
  return part == parts.end() ? Sprite() : part->sprite;
}
