#include "game/config/files/map_setting_data.h"

#include "engine/core/log.h"
#include "game/core/find.h"

DESCRIBE(Globalmap);
DESCRIBE(GmTimeActivity);
DESCRIBE(MapSettingData);

void MapSettingData::OnLoaded() {
  if (globalmap.empty()) return;
  auto rubyMine = make<Globalmap>();
  rubyMine->type_ = nameOf(MapType::ruby_mine);
  globalmap.push_back(rubyMine);
  std::erase(globalmap, nullptr);
  _items.clear();
  // Of two with one id the first stays.
  std::erase_if(globalmap, [&](const auto& object) {
    bool isRepeated = !_items.try_emplace(object->id, object).second;
    if (isRepeated && object != rubyMine) logError("globalmap repeats the id " + std::to_string(object->id));
    return isRepeated;
  });
}

Ptr<Globalmap> MapSettingData::GetById(int id) const {
  auto found = _items.find(id);
  return found == _items.end() ? nullptr : found->second;
}

Ptr<GmTimeActivity> MapSettingData::GetByType(MapIconType type) const {
  return FindFirst(gm_time_activities, [&](const GmTimeActivity& activity) { return activity.MapIconType() == type; });
}
