// The configuration file "location_colors" with the colours of the board. They depend on the location of the
// battle.
//
//   auto colors = AppSettings::Location()->GetColorData("harbour");
//   Color background = colors->Get(ColorObjectType::back);
#pragma once
#include "engine/core/color.h"
#include "game/config/setting_data.h"

// The parts of the board whose colour depends on the location. LocationColorData has a field for each:
//   open           a cell that can hold a figure
//   close          a cell with a hard block, which holds no figures
//   cells          the area behind the cells
//   back           the background around the board
//   skill_panel    the panel with the gadgets, and the border of the board
ENUM(ColorObjectType, open, close, cells, back, skill_panel);

// Assigns a set of colours to a location.
struct LocationColor {
  RECORD(LocationColor);
  FIELD(location_key, Text);              // "harbour"
  FIELD(color_key, Text);                 // the key of the set of colours
};

// A set of colours. Each colour is a text like "E9DBFF".
struct LocationColorData {
  RECORD(LocationColorData);
  FIELD(color_key, Text);
  FIELD(Open, Text);
  FIELD(Close, Text);
  FIELD(CellsContainer, Text);            // ColorObjectType::cells
  FIELD(Top_Bottom, Text);                // ColorObjectType::back
  FIELD(SkillPanel_Border, Text);         // ColorObjectType::skill_panel

  Color Get(ColorObjectType object) const;  // white if the text isn't a colour
};

struct LocationSettingData : SettingData<LocationSettingData> {
  using ColorData = LocationColorData;
  RECORD(LocationSettingData);
  FIELD(location_colors, List<Ptr<LocationColor>>);
  FIELD(color_keys, List<Ptr<LocationColorData>>);

  Text FileName() const override { return "location_colors"; }
  void OnLoaded() override { _defaultColorKey = GetColorData("default"); }
  // Returns the colours for a location. If the file doesn't contain the location, returns the colours of the
  // location "default". Returns null if these are missing, too.
  Ptr<LocationColorData> GetColorData(std::string_view location) const;

 private:
  Ptr<LocationColorData> _defaultColorKey;
};
