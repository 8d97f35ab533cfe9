#include "game/config/files/map_setting_data.h"

#include "engine/core/log.h"
#include "game/core/find.h"

DESCRIBE(Globalmap);
DESCRIBE(GmTimeActivity);
DESCRIBE(MapSettingData);

void MapSettingData::OnLoaded() {
  if (globalmap.empty()) return;

  std::erase(globalmap, nullptr);
  AddRubyMine();
  RemoveRepeatedIds();
}

// Adds the ruby mine, because the file doesn't contain it. Its id is 0.
void MapSettingData::AddRubyMine() {
  bool isAdded = FindFirst(globalmap, &Globalmap::id, 0) != nullptr;
  if (isAdded) return;

  auto rubyMine = make<Globalmap>();
  rubyMine->type_ = nameOf(MapType::ruby_mine);
  globalmap.push_back(rubyMine);
}

// If several places have the same id, keeps only the first one and logs an error.
void MapSettingData::RemoveRepeatedIds() {
  _items.clear();
  List<Ptr<Globalmap>> places;
  for (const auto& place : globalmap) {
    bool isNewId = _items.try_emplace(place->id, place).second;
    if (isNewId) places.push_back(place);
    else logError("globalmap repeats the id " + std::to_string(place->id));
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
