// Pictures that the models of the map take by keyword: the boss in front of his tent.
#pragma once
#include "engine/draw/sprite.h"
#include "game/config/assets/setting.h"

struct PartMap {
  RECORD(PartMap);
  FIELD(keyword, Text);
  FIELD(sprite, Sprite);
};

struct SettingForMap {
  RECORD(SettingForMap);
  FIELD(parts, List<PartMap>);

  Sprite GetPartSprite(std::string_view keyword) const;    // the first; an unset one when there is none
};

struct MapSetting : Setting<MapSetting> {
  RECORD(MapSetting);
  FIELD(_map, SettingForMap);

  static const SettingForMap& Map() { return Instance()->_map; }
};
