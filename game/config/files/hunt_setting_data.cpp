#include "game/config/files/hunt_setting_data.h"

#include <algorithm>

#include "game/core/find.h"

DESCRIBE(HuntBoss);
DESCRIBE(HuntBossBuff);
DESCRIBE(HuntMyBuff);
DESCRIBE(EventMapInfo);
DESCRIBE(HuntSettingData);

// Returns null for events without a map.
const List<Ptr<EventMapInfo>>* HuntSettingData::MapOfEvent(std::string_view key) const {
  if (key == "moon") return &moon_eventmap;
  if (key == "mothership") return &mothership_eventmap;
  if (key == "deep_mine") return &deep_mine_eventmap;
  if (key == "zombie") return &zombie_eventmap;
  if (key == "volcano") return &volcano_eventmap;
  if (key == "bandits") return &bandits_eventmap;
  return nullptr;
}

// Copies the map of the event into `current_eventmap` and numbers its places. The map has two tracks: one for
// everybody, and one for owners of the event pass. Also stores the id of the last place on each track.
void HuntSettingData::InitCurrentEventmapData(std::string_view key) {
  const auto* map = MapOfEvent(key);
  if (map) current_eventmap = *map;  // some events have no map
  std::erase(current_eventmap, nullptr);

  // Both ids are 0 now, because each download of an event's file creates a new HuntSettingData.
  int& lastIdForEverybody = MoonLastCommonId;
  int& lastIdForPassOwners = MoonLastPassId;
  int index = 0;
  for (const auto& place : current_eventmap) {
    place->Index = index;
    ++index;

    int& lastId = place->IsCommon() ? lastIdForEverybody : lastIdForPassOwners;
    lastId = std::max(lastId, place->id);
  }
}

Ptr<EventMapInfo> HuntSettingData::GetMapInfoByKey(std::string_view key) const {
  return FindFirst(current_eventmap, &EventMapInfo::key, key);
}

// Returns the state of one place on the map. `progress` is the id of the last place that the player has won.
EvenMapState HuntSettingData::GetStateMapByKeyword(std::string_view key, int progress) const {
  auto place = GetMapInfoByKey(key);
  if (!place) return EvenMapState::none;

  int lastWonId = progress;
  if (place->id <= lastWonId) return EvenMapState::complete;

  bool canBeWonNow = place->id - 1 == lastWonId;
  return canBeWonNow ? EvenMapState::current : EvenMapState::next;  // `next` stands for all later places
}

int HuntSettingData::BossIdMax() const {
  int highest = 0;
  for (const auto& boss : hunt_bosses) {
    if (boss) highest = std::max(highest, boss->id);
  }
  return highest;
}

Ptr<HuntBoss> HuntSettingData::GetById(int id) const { return FindFirst(hunt_bosses, &HuntBoss::id, id); }

Ptr<HuntBossBuff> HuntSettingData::GetBossBuff(BossBuffType type) const {
  return FindFirst(hunt_boss_buffs, [&](const HuntBossBuff& buff) { return buff.BuffType() == type; });
}

Ptr<HuntMyBuff> HuntSettingData::GetPlayerBuff(PlayerBuffType type) const {
  return FindFirst(hunt_my_buffs, [&](const HuntMyBuff& buff) { return buff.BuffType() == type; });
}
