#include "game/pvp/pvp_merges.h"

#include "game/core/if_sent.h"
#include "game/player/main_pack.h"

namespace {
// Stores how much of a currency the player has left after a purchase. `boughtItem` tells analytics what he has
// bought.
void SetRemaining(MainPack& main, ResourceType currency, int64_t remaining, ReasonType boughtItem) {
  main.SetResource(currency, remaining, CategoryType::buy, boughtItem);
}

// Adds a resource that the player has bought. `paidWith` tells analytics which currency he has spent.
void AddBought(MainPack& main, ResourceType resource, uint64_t amount, ReasonType paidWith) {
  main.AddResource(resource, amount, CategoryType::buy, paidWith);
}

// Adds a bought booster to the player's state. The type of the booster is random, so it comes from the answer.
void AddBoughtBooster(MainPack& main, const List<Ptr<JsonDatum>>& bought) {
  if (bought.empty()) return;

  auto booster = bought.front()->BoosterType();
  if (booster != BoosterType::none) main.AddBoosters(nameOf(booster), 1);
}
}  // namespace

void SetFromArena(MainPack& main, const ArenaPack& answer) {
  main.arena_tickets = answer.tickets;
  main.ValorMarks = answer.valor_marks;
  main.RatingBooster = answer.rating_boosters;
}

void SetFromArenaBuyShop(MainPack& main, const ArenaShopBuyPack& answer) {
  SetRemaining(main, ResourceType::valor_marks, answer.valor_marks, ReasonType::arena_shop);
  AddBought(main, ResourceType::tickets, answer.tickets_add, ReasonType::valor_marks);
  AddBought(main, ResourceType::coins, answer.coins_add, ReasonType::valor_marks);
  AddBought(main, ResourceType::gadget_tokens_gold, answer.gadget_tokens_gold_add, ReasonType::valor_marks);
  AddBought(main, ResourceType::equipment_tokens_gold, answer.equipment_tokens_gold_add, ReasonType::valor_marks);
  AddBought(main, ResourceType::ruby, answer.ruby_add, ReasonType::valor_marks);
  AddBoughtBooster(main, answer.buy_data);
}

void SetFromArenaBuyRatingBooster(MainPack& main, const ArenaBuyRatingBoosterPack& answer, bool inBattle) {
  SetRemaining(main, ResourceType::ruby, answer.ruby, ReasonType::rating_booster);

  // On the victory screen, the server uses one of the new boosters at once, for the battle that was just won. So
  // the answer tells how many are left, and the player's new rating.
  auto booster = ResourceType::rating_booster;
  if (inBattle) main.SetResource(booster, answer.rating_boosters, CategoryType::buy, ReasonType::ruby);
  else AddBought(main, booster, answer.rating_boosters_add, ReasonType::ruby);

  TakeIfSent(main.profile->rating, answer.rating, /*least=*/1);  // a rating of 0 or -1 means that none was sent
}

void SetFromArenaAddHealth(MainPack& main, const ArenaAddHealthPack& answer) {
  SetRemaining(main, ResourceType::ruby, answer.ruby, ReasonType::arena_add_health);
}
void SetFromChangeRival(MainPack& main, const ArenaChangeRivalsPack& answer) {
  SetRemaining(main, ResourceType::ruby, answer.ruby, ReasonType::change_rival);
}

void SetFromDuelsBuyShop(MainPack& main, const DuelsShopBuyPack& answer, AwardType type) {
  SetRemaining(main, ResourceType::trophies, answer.trophies, ReasonType::duels_shop);
  AddBought(main, Enums::AwardToResource(type), answer.GetCountByType(type), ReasonType::duels_trophies);
  // If the player has bought talent shards, some of them may have become talent points.
  AddBought(main, ResourceType::talents, answer.talent_points_add, ReasonType::duels_trophies);
  AddBoughtBooster(main, answer.buy_data);
}

void SetFromDuelsSubHealth(MainPack& main, const DuelsBuyWeakHdPack& answer) {
  SetRemaining(main, ResourceType::ruby, answer.ruby, ReasonType::duels_sub_health);
}
void SetFromDuelsRivalChange(MainPack& main, const DuelsRivalChangePack& answer) {
  SetRemaining(main, ResourceType::ruby, answer.ruby, ReasonType::duels_rival);
}

void SetFromDuelsData(MainPack& main, const DuelsPack& answer) {
  main.duel->status = answer.duel_status;
  main.duel->till_end = answer.till_end;
  main.duel->till_start = answer.till_start;
  main.duel->Init();
}
