/*
 * Turns a leaderboard answer into entries with places, emblems and equipment, and tells when it
 * has expired. TopPack::Init must run first: it stores the time from which the countdowns are
 * measured, then numbers the entries in list order.
 */
#include "game/pvp/tops/top_answers.h"

#include "engine/core/clock.h"
#include "game/core/find.h"
#include "game/core/string_extensions.h"

DESCRIBE(TopPost);
DESCRIBE(TopData);
DESCRIBE(TopPack);

// Parses the texts `emblem` and `equipment`.
void TopData::Init(int32_t place) {
  Place = place;
  Emblem->SetData(emblem);
  for (const auto& piece : StringExtensions::ToStrings(equipment, ',')) AddEquipment(piece);
}

// Parses one piece of equipment, for example "helmet:gale:rare". A piece of an unknown type is ignored.
void TopData::AddEquipment(const Text& piece) {
  auto parts = StringExtensions::ToStrings(piece, ':');
  if (parts.size() < 3) return;

  auto type = enumOf(parts[0], EquipmentType::none);
  if (type == EquipmentType::none) return;

  // An unknown rarity becomes `none`, but the piece is kept.
  auto rarity = enumOf(parts[2], RarityType::none);
  // If a type occurs twice, emplace keeps the first piece.
  Equipment.emplace(type, TopEquipmentData{parts[1], rarity});
}

List<Ptr<ItemData>> TopData::GetWearingEquipment() const {
  List<Ptr<ItemData>> items;
  for (const auto& [type, piece] : Equipment) {
    auto item = make<ItemData>();
    item->type_ = nameOf(type);
    item->keyword = piece.keyword;
    item->rarity = nameOf(piece.rarity);
    item->InitEquipment();
    items.push_back(item);
  }
  return items;
}

const TopEquipmentData* TopData::GetByType(EquipmentType type) const {
  auto found = Equipment.find(type);
  return found == Equipment.end() ? nullptr : &found->second;
}

void TopPack::Init() {
  _initTime = gameClock.real;

  int32_t place = 0;
  for (const auto& entry : list) {
    ++place;
    entry->Init(place);
  }
}

// The server's seconds count from Init: an `exp_time` of 100 gives 70 after 30 seconds.
int32_t TopPack::GetExpTime() const { return WholeSeconds(exp_time - (gameClock.real - _initTime)); }
int32_t TopPack::GetSeasonExpTime() const { return SecondsLeft(season_exp, _initTime); }
bool TopPack::IsOver() const {
  // An `exp_time` of 0 means no time limit here, so such a period never counts as over.
  bool isPeriodOver = exp_time > 0 && GetExpTime() < 1;
  bool isSeasonOver = season_exp > 0 && GetSeasonExpTime() < 1;
  return isPeriodOver || isSeasonOver;
}

Ptr<TopData> TopPack::GetById(std::string_view id) const {
  return FindFirst(list, [id](const TopData& entry) { return entry.id == id; });
}
