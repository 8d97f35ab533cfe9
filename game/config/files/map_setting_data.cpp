#include "game/config/files/map_setting_data.h"

#include "engine/core/log.h"
#include "game/core/find.h"

DESCRIBE(Globalmap);
DESCRIBE(GmTimeActivity);
DESCRIBE(MapSettingData);

// Completes the list of places, and removes places whose id occurs twice.
void MapSettingData::OnLoaded() {
  if (globalmap.empty()) return;

  // Add the ruby mine, because the file doesn't contain it.
  auto rubyMine = make<Globalmap>();
  rubyMine->type_ = nameOf(MapType::ruby_mine);
  globalmap.push_back(rubyMine);
  std::erase(globalmap, nullptr);

  // If several places have the same id, keep only the first one and log an error. A second ruby mine isn't an
  // error: it appears if this function runs twice.
  _items.clear();
  List<Ptr<Globalmap>> places;
  for (const auto& place : globalmap) {
    bool isNewId = _items.try_emplace(place->id, place).second;
    if (isNewId) places.push_back(place);
    else if (place != rubyMine) logError("globalmap repeats the id " + std::to_string(place->id));
  }
  globalmap = places;
}

Ptr<Globalmap> MapSettingData::GetById(int id) const {
  auto found = _items.find(id);
  return found == _items.end() ? nullptr : found->second;
}

Ptr<GmTimeActivity> MapSettingData::GetByType(MapIconType type) const {
  return FindFirst(gm_time_activities, [&](const GmTimeActivity& activity) { return activity.MapIconType() == type; });
}
