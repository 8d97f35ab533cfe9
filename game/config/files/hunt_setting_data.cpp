#include "game/config/files/hunt_setting_data.h"

#include <algorithm>

#include "game/core/find.h"

DESCRIBE(HuntBoss);
DESCRIBE(HuntBossBuff);
DESCRIBE(HuntMyBuff);
DESCRIBE(EventMapInfo);
DESCRIBE(HuntSettingData);

// Copies the map of the event into `current_eventmap`, numbers its places, and finds the last
// place of each track.
void HuntSettingData::InitCurrentEventmapData(std::string_view key) {
  const std::pair<std::string_view, const List<Ptr<EventMapInfo>>*> maps[] = {
      {"moon", &moon_eventmap},     {"mothership", &mothership_eventmap}, {"deep_mine", &deep_mine_eventmap},
      {"zombie", &zombie_eventmap}, {"volcano", &volcano_eventmap},       {"bandits", &bandits_eventmap}};
  for (const auto& [name, map] : maps) {
    if (name == key) current_eventmap = *map;
  }
  std::erase(current_eventmap, nullptr);

  int index = 0;
  for (const auto& place : current_eventmap) {
    place->Index = index;
    ++index;

    // In spite of their names, these members are for all events with a map.
    int& lastId = place->IsCommon() ? MoonLastCommonId : MoonLastPassId;
    lastId = std::max(lastId, place->id);
  }
}

Ptr<EventMapInfo> HuntSettingData::GetMapInfoByKey(std::string_view key) const {
  return FindFirst(current_eventmap, &EventMapInfo::key, key);
}

EvenMapState HuntSettingData::GetStateMapByKeyword(std::string_view key, int progress) const {
  auto place = GetMapInfoByKey(key);
  if (!place) return EvenMapState::none;
  if (place->id <= progress) return EvenMapState::complete;

  bool isNextToWin = place->id - 1 == progress;
  return isNextToWin ? EvenMapState::current : EvenMapState::next;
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
