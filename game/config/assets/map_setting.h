// The file "Settings/MapSetting.json", which comes with the game. It contains the pictures of the bosses on the
// global map, and of the prizes for battles there.
#pragma once
#include "game/config/assets/icon_setting.h"
#include "game/config/assets/setting.h"

struct PartMap {
  RECORD(PartMap);
  FIELD(keyword, Text);                   // the keyword of the boss
  FIELD(sprite, Sprite);
};

struct SettingForMap {
  RECORD(SettingForMap);
  FIELD(parts, List<PartMap>);
  FIELD(prizes, NamedSprites);            // the main prize of each MapIconType

  Sprite GetPartSprite(std::string_view keyword) const;  // an empty sprite if there is no such keyword
  Sprite GetPrize(MapIconType kind) const { return prizes.Get(nameOf(kind)); }
};

struct MapSetting : Setting<MapSetting> {
  RECORD(MapSetting);
  FIELD(_map, SettingForMap);

  static const SettingForMap& Map() { return Instance()->_map; }
};
