// How a chest or a box was come by, as the analytics hear of it.
#pragma once
#include "game/core/analytics/stat_data.h"

struct ChestOpening {
  using Kind = ChestStatData::ChestType;

  Kind kind = Kind::free_chest;
  ResourceType currency = ResourceType::free;
  uint64_t price = 0;
  CategoryType category = CategoryType::collect;         // of its prizes

  static ChestOpening Bought(ResourceType currency, uint64_t price);
  // Of a box that costs so many rubies, and of which a pack holds so many.
  static ChestOpening Of(ChestOpenType way, uint64_t rubies = 0, int pack = 1);

  void Report(const Text& chest, const Text& screen, const List<Ptr<AwardItem>>& prizes) const;
};
