#include "game/config/files/clan_fort_setting_data.h"

#include "game/core/find.h"
#include "game/core/string_extensions.h"

DESCRIBE(RoomInfo);
DESCRIBE(ClanFortSettingData);

namespace {
// The bonuses that make gadgets of one element reload faster.
const List<BonusesType> gadgetReloadBonuses{BonusesType::gadget_reload_fire, BonusesType::gadget_reload_ice,
                                            BonusesType::gadget_reload_poison, BonusesType::gadget_reload_electro,
                                            BonusesType::gadget_reload_beast};
}  // namespace

// Reads the level of the room in "fort_3", and its bonus "clan_place:2".
void RoomInfo::Init() {
  Index = ListExtensions::GetIntByInidex(StringExtensions::ToStrings(keyword, '_'), 1);
  auto parts = StringExtensions::ToStrings(perk, ':');
  Bonus = ListExtensions::GetEnumByInidex<BonusesType>(parts, 0);
  AmountBonus = ListExtensions::GetIntByInidex(parts, 1);
}

ClanBuildType RoomInfo::BuildType() const {
  return ListExtensions::GetEnumByInidex<ClanBuildType>(StringExtensions::ToStrings(keyword, '_'), 0);
}

// Groups the levels by room in `_buildings`, and marks the first and the last level of each room. The file lists
// the levels of a room in order.
void ClanFortSettingData::OnLoaded() {
  std::erase(items, nullptr);
  _buildings.clear();
  for (const auto& item : items) {
    item->Init();
    if (item->BuildType() != ClanBuildType::none) AddBuilding(item->BuildType(), item);
  }

  for (const auto& [type, levels] : _buildings) {
    levels.front()->StartLevel = true;
    levels.back()->EndLevel = true;
  }
}

Ptr<RoomInfo> ClanFortSettingData::GetItem(ClanBuildType type, int index) const {
  return FindFirst(GetListByType(type), &RoomInfo::Index, index);
}

List<Ptr<RoomInfo>> ClanFortSettingData::GetListByType(ClanBuildType type) const {
  auto found = _buildings.find(type);
  return found == _buildings.end() ? List<Ptr<RoomInfo>>() : found->second;
}

int ClanFortSettingData::SumOfBonus(ClanBuildType type, BonusesType bonus, int highestLevel) const {
  int sum = 0;
  for (const auto& level : GetListByType(type)) {
    if (level->Bonus == bonus && level->Index <= highestLevel) sum += level->AmountBonus;
  }
  return sum;
}

// Returns those bonuses from the clan's rooms that make gadgets reload faster. A room with level 3 gives the
// bonuses of levels 1 to 3.
List<BonusesType> ClanFortSettingData::GetGadgetBonuses(const std::function<int(ClanBuildType)>& builtLevel) const {
  List<BonusesType> bonuses;
  for (const auto& roomLevel : items) {
    if (!gadgetReloadBonuses.has(roomLevel->Bonus)) continue;

    int levelOfRoom = roomLevel->Index;
    bool isBuilt = levelOfRoom <= builtLevel(roomLevel->BuildType());
    if (isBuilt) bonuses.push_back(roomLevel->Bonus);
  }
  return bonuses;
}
