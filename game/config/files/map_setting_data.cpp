#include "game/config/files/map_setting_data.h"

#include "engine/core/log.h"
#include "game/core/find.h"

DESCRIBE(Globalmap);
DESCRIBE(GmTimeActivity);
DESCRIBE(MapSettingData);

void MapSettingData::OnLoaded() {
  if (globalmap.empty()) return;

  // The file doesn't list the ruby mine.
  auto rubyMine = make<Globalmap>();
  rubyMine->type_ = nameOf(MapType::ruby_mine);
  globalmap.push_back(rubyMine);
  std::erase(globalmap, nullptr);

  // If several places have the same id, only the first stays. For the ruby mine that is no error: it is there
  // already if this function is called a second time.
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
