// What a battle's answers change in the player's state.
#include "game/battle/battle_answers.h"
#include "game/core/analytics/stat_data.h"
#include "game/core/if_sent.h"
#include "game/player/main_pack.h"

using enum CategoryType;
using R = ReasonType;
using Res = ResourceType;

void MainPack::StartBattle() { StartBattleCoins = profile->coins; }

void MainPack::SetFromAirstrike(const BattleAirstrikePack& answer) {
  SetResource(Res::ruby, answer.ruby, buy_battle, R::airstrike);
  ++profile->airstrike_day_cnt;
  SetResource(Res::airstrikes, answer.airstrikes, use_battle, R::airstrike);
}

void MainPack::SetFromRevive(const BattleStepPack& answer) {
  SetResource(Res::ruby, answer.ruby, buy_battle, R::revive);
  TakeIfSent(profile->ads_revive_day_cnt, answer.ads_revive_day_cnt);
  if (answer.premium_revive_day_cnt >= 0 && premium) premium->revive_day_cnt = answer.premium_revive_day_cnt;
}

void MainPack::SetFromUseBooster(const BattleBoosterPack& answer, BoosterType type) {
  if (auto booster = GetBooster(nameOf(type))) booster->Use();
  SetResource(Res::ruby, answer.ruby, buy_battle, BoosterReason(type));
  SetBoosterDiscount(type, answer.bd_day_count);
}

void MainPack::SetFromWinBattleAds(const AdsWinPack& answer) { AddResource(Res::coins, answer.coins_add, ad_watch, R::battle_win); }

void MainPack::SetFromJewelryEndBattle(const BattleStepPack& answer) {
  JewelryBox->free_open = answer.jewelry_box.free_open;
  JewelryBox->ads_day_cnt = answer.jewelry_box.ads_day_cnt;
}

void MainPack::SetFromOpenChestPart(const ChestPartPack& answer, ChestOpenType type) {
  auto category = ResourceStatData::GetCategoryByOpenType(type);
  SetAwards(answer.prize_ret, category, R::workshop_chest);
  SetResource(Res::ruby, answer.ruby, category, R::workshop_chest);
  SetResource(Res::common_resource, answer.resources_cnt, category, R::workshop_chest);
}

// A tower battle tells which tower it was.
void MainPack::SetFromEndBattle(const BattleStepPack& answer) {
  if (answer.tower_box_free_open_add > 0) tower_data->box_free_open += static_cast<uint64_t>(answer.tower_box_free_open_add);
  if (answer.tower_id != 0) tower_data->SetTowerType(static_cast<TowerType>(answer.tower_id));
}
