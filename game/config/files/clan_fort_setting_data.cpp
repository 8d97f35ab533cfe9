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

void RoomInfo::Init() {
  Index = ListExtensions::GetIntByInidex(StringExtensions::ToStrings(keyword, '_'), 1);
  auto parts = StringExtensions::ToStrings(perk, ':');
  Bonus = ListExtensions::GetEnumByInidex<BonusesType>(parts, 0);
  AmountBonus = ListExtensions::GetIntByInidex(parts, 1);
}

ClanBuildType RoomInfo::BuildType() const {
  return ListExtensions::GetEnumByInidex<ClanBuildType>(StringExtensions::ToStrings(keyword, '_'), 0);
}

// Lists the levels of each room in `_buildings`, and marks the first and the last one.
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

// In spite of its name, returns only those gadget bonuses that make gadgets reload faster. Each level of a room
// is an item with its own bonus. If the clan has built level 3, it has the bonuses of levels 1 to 3.
List<BonusesType> ClanFortSettingData::GetGadgetBonuses(const std::function<int(ClanBuildType)>& builtLevel) const {
  List<BonusesType> bonuses;
  for (const auto& item : items) {
    if (!gadgetReloadBonuses.has(item->Bonus)) continue;

    int itemLevel = item->Index;
    bool isBuilt = builtLevel(item->BuildType()) >= itemLevel;
    if (isBuilt) bonuses.push_back(item->Bonus);
  }
  return bonuses;
}
