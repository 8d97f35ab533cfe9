// ChestOpening describes how the player has opened a chest or a box, and reports that to analytics:
//
//   auto opening = ChestOpening::Bought(ResourceType::trophies, price);
//   opening.Report(nameOf(ChestType::warrior), "duels", prizes);
#pragma once
#include "game/core/analytics/stat_data.h"

struct ChestOpening {
  using Kind = ChestStatData::ChestType;

  // The defaults stand for a free chest.
  Kind kind = Kind::free_chest;
  ResourceType currency = ResourceType::free;
  uint64_t price = 0;
  CategoryType category = CategoryType::collect;         // why the player's resources change, for analytics

  static ChestOpening Bought(ResourceType currency, uint64_t price);

  // `rubies` is the price of one box, and `pack` the number of boxes in a pack. Only ChestOpenType::ruby and
  // ChestOpenType::pack need them.
  static ChestOpening Of(ChestOpenType way, uint64_t rubies = 0, int pack = 1);

  void Report(const Text& chest, const Text& screen, const List<Ptr<AwardItem>>& prizes) const;
};
