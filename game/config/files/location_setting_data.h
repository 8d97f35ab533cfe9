// The configuration file "location_colors": which colours the board takes at each place.
#pragma once
#include "engine/core/color.h"
#include "game/config/setting_data.h"

ENUM(ColorObjectType, open, close, cells, back, skill_panel);

struct LocationColor {
  RECORD(LocationColor);
  FIELD(location_key, Text);
  FIELD(color_key, Text);
};

// A colour set; each colour is written "RRGGBB".
struct LocationColorData {
  RECORD(LocationColorData);
  FIELD(color_key, Text);
  FIELD(Open, Text);
  FIELD(Close, Text);
  FIELD(CellsContainer, Text);
  FIELD(Top_Bottom, Text);
  FIELD(SkillPanel_Border, Text);

  Color Get(ColorObjectType object) const;                 // white when it isn't a colour
};

struct LocationSettingData : SettingData<LocationSettingData> {
  using ColorData = LocationColorData;
  RECORD(LocationSettingData);
  FIELD(location_colors, List<Ptr<LocationColor>>);
  FIELD(color_keys, List<Ptr<LocationColorData>>);

  Text FileName() const override { return "location_colors"; }
  void OnLoaded() override { _defaultColorKey = GetColorData("default"); }
  // Places without colours of their own have those of "default"; none when there are none either.
  Ptr<LocationColorData> GetColorData(std::string_view location) const;

 private:
  Ptr<LocationColorData> _defaultColorKey;
};
