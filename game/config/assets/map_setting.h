// The file "Settings/MapSetting.json", which comes with the game. It contains the pictures of the bosses on the
// global map.
#pragma once
#include "engine/draw/sprite.h"
#include "game/config/assets/setting.h"

struct PartMap {
  RECORD(PartMap);
  FIELD(keyword, Text);                   // the keyword of the boss
  FIELD(sprite, Sprite);
};

struct SettingForMap {
  RECORD(SettingForMap);
  FIELD(parts, List<PartMap>);

  Sprite GetPartSprite(std::string_view keyword) const;  // an empty sprite if there is no such keyword
};

struct MapSetting : Setting<MapSetting> {
  RECORD(MapSetting);
  FIELD(_map, SettingForMap);

  static const SettingForMap& Map() { return Instance()->_map; }
};
