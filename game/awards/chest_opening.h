// ChestOpening describes how the player has opened a chest or a box, and reports that to analytics:
//
//   auto opening = ChestOpening::Bought(ResourceType::trophies, price);
//   opening.Report(nameOf(ChestType::warrior), "duels", prizes);
#pragma once
#include "game/core/analytics/stat_data.h"

struct ChestOpening {
  using Kind = ChestStatData::ChestType;

  // The defaults describe a free chest.
  Kind kind = Kind::free_chest;
  ResourceType currency = ResourceType::free;
  uint64_t price = 0;
  CategoryType category = CategoryType::collect;         // why the player's resources change, for analytics

  // Describes the opening of a chest for which the player has paid `price`.
  static ChestOpening Bought(ResourceType currency, uint64_t price);

  // Describes how the player has opened a chest: for free, for rubies, or by watching an advertisement. Only
  // ChestOpenType::ruby and ChestOpenType::pack need a price.
  static ChestOpening Of(ChestOpenType way, uint64_t rubiesPerChest = 0, int chestsInPack = 1);

  // Reports the opening to analytics. `chest` is the name of the chest, and `screen` the screen on which the
  // player has opened it.
  void Report(const Text& chest, const Text& screen, const List<Ptr<AwardItem>>& prizes) const;
};
