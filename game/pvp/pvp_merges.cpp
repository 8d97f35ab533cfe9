// The arena's and the duels' answers in the player's state.
#include "game/clans/clan_answers.h"
#include "game/core/if_sent.h"
#include "game/player/main_pack.h"
#include "game/pvp/duels/duels_answers.h"

using enum CategoryType;
using R = ReasonType;
using Res = ResourceType;

namespace {
void AddBoughtBooster(MainPack& pack, const List<Ptr<JsonDatum>>& bought) {
  auto booster = bought.empty() ? BoosterType::none : bought.front()->BoosterType();
  if (booster != BoosterType::none) pack.AddBoosters(nameOf(booster), 1);
}
}  // namespace

void MainPack::SetFromArena(const ArenaPack& answer) {
  arena_tickets = answer.tickets;
  ValorMarks = answer.valor_marks;
  RatingBooster = answer.rating_boosters;
}

void MainPack::SetFromArenaBuyShop(const ArenaShopBuyPack& answer) {
  SetResource(Res::valor_marks, answer.valor_marks, buy, R::arena_shop);
  AddResource(Res::tickets, answer.tickets_add, buy, R::valor_marks);
  AddResource(Res::coins, answer.coins_add, buy, R::valor_marks);
  AddResource(Res::gadget_tokens_gold, answer.gadget_tokens_gold_add, buy, R::valor_marks);
  AddResource(Res::equipment_tokens_gold, answer.equipment_tokens_gold_add, buy, R::valor_marks);
  AddResource(Res::ruby, answer.ruby_add, buy, R::valor_marks);
  AddBoughtBooster(*this, answer.buy_data);
}

// During a battle a booster may be used at once, so that the total counts and not what was added.
void MainPack::SetFromArenaBuyRatingBooster(const ArenaBuyRatingBoosterPack& answer, bool inBattle) {
  SetResource(Res::ruby, answer.ruby, buy, R::rating_booster);
  if (inBattle) SetResource(Res::rating_booster, answer.rating_boosters, buy, R::ruby);
  else AddResource(Res::rating_booster, answer.rating_boosters_add, buy, R::ruby);
  TakeIfSent(profile->rating, answer.rating, 1);
}

void MainPack::SetFromArenaAddHealth(const ArenaAddHealthPack& answer) { SetResource(Res::ruby, answer.ruby, buy, R::arena_add_health); }
void MainPack::SetFromChangeRival(const ArenaChangeRivalsPack& answer) { SetResource(Res::ruby, answer.ruby, buy, R::change_rival); }

void MainPack::SetFromDuelsBuyShop(const DuelsShopBuyPack& answer, AwardType type) {
  SetResource(Res::trophies, answer.trophies, buy, R::duels_shop);
  AddResource(Enums::AwardToResource(type), answer.GetCountByType(type), buy, R::duels_trophies);
  AddResource(Res::talents, answer.talent_points_add, buy, R::duels_trophies);
  AddBoughtBooster(*this, answer.buy_data);
}

void MainPack::SetFromDuelsSubHealth(const DuelsBuyWeakHdPack& answer) { SetResource(Res::ruby, answer.ruby, buy, R::duels_sub_health); }
void MainPack::SetFromDuelsRivalChange(const DuelsRivalChangePack& answer) { SetResource(Res::ruby, answer.ruby, buy, R::duels_rival); }

void MainPack::SetFromDuelsData(const DuelsPack& answer) {
  duel->status = answer.duel_status;
  duel->till_end = answer.till_end;
  duel->till_start = answer.till_start;
  duel->Init();
}

void MainPack::SetFromClanData(const ClansPack& answer) {
  if (!answer.duel) return;
  duel = answer.duel;
  duel->Init();
}
