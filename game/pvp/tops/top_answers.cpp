#include "game/pvp/tops/top_answers.h"

#include "engine/core/clock.h"
#include "game/core/find.h"
#include "game/core/string_extensions.h"

DESCRIBE(TopPost);
DESCRIBE(TopData);
DESCRIBE(TopPack);

void TopData::Init(int32_t place) {
  Place = place;
  for (const auto& piece : StringExtensions::ToStrings(equipment, ',')) {
    auto parts = StringExtensions::ToStrings(piece, ':');
    if (parts.size() < 3) continue;
    auto type = enumOf(parts[0], EquipmentType::none);
    if (nameOf(type) == parts[0])
      Equipment.emplace(type, TopEquipmentData{parts[1], enumOf(parts[2], RarityType::none)});
  }
  Emblem->SetData(emblem);
}

List<Ptr<ItemData>> TopData::GetWearingEquipment() const {
  List<Ptr<ItemData>> items;
  for (const auto& [type, piece] : Equipment) {
    auto item = items.emplace_back(make<ItemData>());
    item->type_ = nameOf(type);
    item->keyword = piece.keyword;
    item->rarity = nameOf(piece.rarity);
    item->InitEquipment();
  }
  return items;
}

const TopEquipmentData* TopData::GetByType(EquipmentType type) const {
  auto found = Equipment.find(type);
  return found == Equipment.end() ? nullptr : &found->second;
}

void TopPack::Init() {
  for (int32_t place = 0; const auto& entry : list) entry->Init(++place);
  _initTime = gameClock.real;
}

int32_t TopPack::GetExpTime() const { return WholeSeconds(exp_time - (gameClock.real - _initTime)); }
int32_t TopPack::GetSeasonExpTime() const { return SecondsLeft(season_exp, _initTime); }
bool TopPack::IsOver() const {
  return (exp_time > 0 && GetExpTime() < 1) || (season_exp > 0 && GetSeasonExpTime() < 1);
}

Ptr<TopData> TopPack::GetById(std::string_view id) const {
  return FindFirst(list, [id](const TopData& entry) { return entry.id == id; });
}
