#include "game/pvp/pvp_merges.h"

#include "game/core/if_sent.h"
#include "game/player/main_pack.h"

using enum CategoryType;
using R = ReasonType;
using Res = ResourceType;

namespace {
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
  main.SetResource(Res::valor_marks, answer.valor_marks, buy, R::arena_shop);
  main.AddResource(Res::tickets, answer.tickets_add, buy, R::valor_marks);
  main.AddResource(Res::coins, answer.coins_add, buy, R::valor_marks);
  main.AddResource(Res::gadget_tokens_gold, answer.gadget_tokens_gold_add, buy, R::valor_marks);
  main.AddResource(Res::equipment_tokens_gold, answer.equipment_tokens_gold_add, buy, R::valor_marks);
  main.AddResource(Res::ruby, answer.ruby_add, buy, R::valor_marks);
  AddBoughtBooster(main, answer.buy_data);
}

void SetFromArenaBuyRatingBooster(MainPack& main, const ArenaBuyRatingBoosterPack& answer, bool inBattle) {
  main.SetResource(Res::ruby, answer.ruby, buy, R::rating_booster);

  // After a battle, the server immediately uses one of the new boosters for this battle, so the answer's total
  // is stored. In the shop, the player simply gets all that he has bought.
  if (inBattle) main.SetResource(Res::rating_booster, answer.rating_boosters, buy, R::ruby);
  else main.AddResource(Res::rating_booster, answer.rating_boosters_add, buy, R::ruby);

  TakeIfSent(main.profile->rating, answer.rating, /*least=*/1);  // below 1, the answer contains no rating
}

void SetFromArenaAddHealth(MainPack& main, const ArenaAddHealthPack& answer) {
  main.SetResource(Res::ruby, answer.ruby, buy, R::arena_add_health);
}
void SetFromChangeRival(MainPack& main, const ArenaChangeRivalsPack& answer) {
  main.SetResource(Res::ruby, answer.ruby, buy, R::change_rival);
}

void SetFromDuelsBuyShop(MainPack& main, const DuelsShopBuyPack& answer, AwardType type) {
  main.SetResource(Res::trophies, answer.trophies, buy, R::duels_shop);
  main.AddResource(Enums::AwardToResource(type), answer.GetCountByType(type), buy, R::duels_trophies);
  main.AddResource(Res::talents, answer.talent_points_add, buy, R::duels_trophies);  // made of bought talent shards
  AddBoughtBooster(main, answer.buy_data);
}

void SetFromDuelsSubHealth(MainPack& main, const DuelsBuyWeakHdPack& answer) {
  main.SetResource(Res::ruby, answer.ruby, buy, R::duels_sub_health);
}
void SetFromDuelsRivalChange(MainPack& main, const DuelsRivalChangePack& answer) {
  main.SetResource(Res::ruby, answer.ruby, buy, R::duels_rival);
}

void SetFromDuelsData(MainPack& main, const DuelsPack& answer) {
  main.duel->status = answer.duel_status;
  main.duel->till_end = answer.till_end;
  main.duel->till_start = answer.till_start;
  main.duel->Init();
}
