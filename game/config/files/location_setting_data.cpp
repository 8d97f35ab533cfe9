/*
 * Looks up a location's colours in two steps, from the location to a key and from the key to a
 * set, whose texts become colours only when Get is called.
 */
#include "game/config/files/location_setting_data.h"

#include "game/core/find.h"

DESCRIBE(LocationColor);
DESCRIBE(LocationColorData);
DESCRIBE(LocationSettingData);

namespace {
// Reads an opaque colour: "E9DBFF".
Color ReadColor(const Text& text) { return colorOf("#" + text + "FF").value_or(Color{}); }
}  // namespace

Color LocationColorData::Get(ColorObjectType object) const {
  switch (object) {
    case ColorObjectType::open: return ReadColor(Open);
    case ColorObjectType::close: return ReadColor(Close);
    case ColorObjectType::cells: return ReadColor(CellsContainer);
    case ColorObjectType::back: return ReadColor(Top_Bottom);
    case ColorObjectType::skill_panel: return ReadColor(SkillPanel_Border);
  }
  return {};
}

Ptr<LocationColorData> LocationSettingData::GetColorData(std::string_view location) const {
  auto entry = FindFirst(location_colors, &LocationColor::location_key, location);
  // OnLoaded fills `_defaultColorKey` through this same method, so during the first load this
  // fallback is still null.
  if (!entry) return _defaultColorKey;

  auto colors = FindFirst(color_keys, &LocationColorData::color_key, entry->color_key);
  // A listed location whose `color_key` matches no set also gets the default colours.
  return colors ? colors : _defaultColorKey;
}
