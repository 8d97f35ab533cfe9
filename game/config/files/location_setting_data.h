// The configuration file "location_colors": the colours of the board at each location.
#pragma once
#include "engine/core/color.h"
#include "game/config/setting_data.h"

// The parts of the board that have a colour. LocationColorData has a field for each.
ENUM(ColorObjectType, open, close, cells, back, skill_panel);

// The set of colours for a location.
struct LocationColor {
  RECORD(LocationColor);
  FIELD(location_key, Text);              // "harbour"
  FIELD(color_key, Text);                 // LocationColorData::color_key
};

// A set of colours. Each colour is a text like "E9DBFF".
struct LocationColorData {
  RECORD(LocationColorData);
  FIELD(color_key, Text);
  FIELD(Open, Text);
  FIELD(Close, Text);
  FIELD(CellsContainer, Text);
  FIELD(Top_Bottom, Text);
  FIELD(SkillPanel_Border, Text);

  Color Get(ColorObjectType object) const;  // white if the text isn't a colour
};

struct LocationSettingData : SettingData<LocationSettingData> {
  using ColorData = LocationColorData;
  RECORD(LocationSettingData);
  FIELD(location_colors, List<Ptr<LocationColor>>);
  FIELD(color_keys, List<Ptr<LocationColorData>>);

  Text FileName() const override { return "location_colors"; }
  void OnLoaded() override { _defaultColorKey = GetColorData("default"); }
  // Returns the colours of a location. If it has none, it returns those of the location "default", or null if there
  // are none either.
  Ptr<LocationColorData> GetColorData(std::string_view location) const;

 private:
  Ptr<LocationColorData> _defaultColorKey;
};
