/*
 * Copies battle answers into the player's state, passing a category and a reason with each change
 * of a resource. Ruby amounts go through SetResource, while ad coins and free tower boxes are
 * added to what is there and airstrikes are counted locally, so storing one answer twice would
 * count those again.
 */
#include "game/battle/battle_merges.h"

#include "game/core/analytics/stat_data.h"
#include "game/core/if_sent.h"
#include "game/player/main_pack.h"

using enum CategoryType;
using R = ReasonType;
using Res = ResourceType;

void StartBattle(MainPack& main) { main.StartBattleCoins = main.profile->coins; }

void SetFromAirstrike(MainPack& main, const BattleAirstrikePack& answer) {
  main.SetResource(Res::ruby, answer.ruby, buy_battle, R::airstrike);
  ++main.profile->airstrike_day_cnt;
  main.SetResource(Res::airstrikes, answer.airstrikes, use_battle, R::airstrike);
}

void SetFromRevive(MainPack& main, const BattleStepPack& answer) {
  main.SetResource(Res::ruby, answer.ruby, buy_battle, R::revive);
  // The count goes through TakeIfSent instead of a plain assignment, and the premium count is
  // dropped when the player has no premium data.
  TakeIfSent(main.profile->ads_revive_day_cnt, answer.ads_revive_day_cnt);
  if (main.premium) TakeIfSent(main.premium->revive_day_cnt, answer.premium_revive_day_cnt);
}

void SetFromUseBooster(MainPack& main, const BattleBoosterPack& answer, BoosterType type) {
  // Without a matching booster only Use() is skipped; the rubies and the discount count are still
  // stored.
  if (auto booster = main.GetBooster(nameOf(type))) booster->Use();
  main.SetResource(Res::ruby, answer.ruby, buy_battle, MainPack::BoosterReason(type));
  main.SetBoosterDiscount(type, answer.bd_day_count);
}

void SetFromWinBattleAds(MainPack& main, const AdsWinPack& answer) {
  main.AddResource(Res::coins, answer.coins_add, ad_watch, R::battle_win);
}

void SetFromJewelryEndBattle(MainPack& main, const BattleStepPack& answer) {
  main.JewelryBox->free_open = answer.jewelry_box.free_open;
  main.JewelryBox->ads_day_cnt = answer.jewelry_box.ads_day_cnt;
}

void SetFromOpenChestPart(MainPack& main, const ChestPartPack& answer, ChestOpenType type) {
  auto category = ResourceStatData::GetCategoryByOpenType(type);
  main.SetAwards(answer.prize_ret, category, R::workshop_chest);
  main.SetResource(Res::ruby, answer.ruby, category, R::workshop_chest);
  main.SetResource(Res::common_resource, answer.resources_cnt, category, R::workshop_chest);
}

void SetFromEndBattle(MainPack& main, const BattleStepPack& answer) {
  // The check must come before the cast, because -1 would become 18446744073709551615 as an
  // unsigned number.
  if (answer.tower_box_free_open_add > 0)
    main.tower_data->box_free_open += static_cast<uint64_t>(answer.tower_box_free_open_add);

  // `tower_id` is 0 after battles outside the tower.
  if (answer.tower_id != 0) main.tower_data->SetAmplifierOfDay(static_cast<TowerType>(answer.tower_id));
}
