#include "game/config/files/location_setting_data.h"

#include "game/core/find.h"

DESCRIBE(LocationColor);
DESCRIBE(LocationColorData);
DESCRIBE(LocationSettingData);

Color LocationColorData::Get(ColorObjectType object) const {
  auto opaque = [](const Text& color) { return colorOf("#" + color + "FF").value_or(Color{}); };
  switch (object) {
    case ColorObjectType::open: return opaque(Open);
    case ColorObjectType::close: return opaque(Close);
    case ColorObjectType::cells: return opaque(CellsContainer);
    case ColorObjectType::back: return opaque(Top_Bottom);
    case ColorObjectType::skill_panel: return opaque(SkillPanel_Border);
  }
  return {};
}

Ptr<LocationColorData> LocationSettingData::GetColorData(std::string_view location) const {
  auto place = FindFirst(location_colors, &LocationColor::location_key, location);
  auto colors = place ? FindFirst(color_keys, &LocationColorData::color_key, place->color_key) : nullptr;
  return colors ? colors : _defaultColorKey;
}
