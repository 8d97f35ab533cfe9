/*
 * Writes answers from the server into the player's MainPack, mostly into its tower_data.
 * TowerController calls the two collecting functions before it gives out the rewards, because
 * CheckCompletePath reads the collected steps stored here. Both also pass on the time until the
 * next path, and the reset clears the progress so that the steps count from the beginning.
 */
#include "game/map/tower/tower_merges.h"

#include "engine/core/clock.h"
#include "game/config/files/global_setting_data.h"
#include "game/core/analytics/stat_data.h"
#include "game/core/if_sent.h"
#include "game/map/tower/tower_rules.h"
#include "game/player/collected_levels.h"
#include "game/player/main_pack.h"

namespace {
// Stores when the path starts again. `seconds` is negative if the player hasn't completed the path yet.
void SetPathTime(TowerData& tower, int32_t seconds) {
  if (seconds < 0) return;

  tower.path_exp = seconds;
  // Set together with path_exp, which is a number of seconds and needs a starting moment.
  tower.InitTimePath = gameClock.real;
}
}  // namespace

void SetFromTowerBoxOpen(MainPack& main, const TowerBoxOpenPack& answer, ChestOpenType type) {
  auto category = ResourceStatData::GetCategoryByOpenType(type);  // for analytics, like the reason
  main.SetResource(ResourceType::ruby, answer.ruby, category, ReasonType::tower_chest);

  auto& tower = *main.tower_data;
  tower.SetProgress(answer.tower_amp_lvl, answer.tower_amp_progress);  // ignores a number that wasn't sent
  bool hasNewDamage = answer.tower_amp_val >= 0;  // the server only sends the damage with a new level
  if (hasNewDamage) tower.SetPercentDamage(answer.tower_amp_val);

  // Without the check for zero, a free opening could make the count negative.
  bool hasUsedFreeOpening = type == ChestOpenType::free && tower.box_free_open > 0;
  if (hasUsedFreeOpening) --tower.box_free_open;
}

void SetFromTowerUpgradePerk(MainPack& main, const TowerPerkUpgradePack& answer) {
  main.SetResource(ResourceType::ruby, answer.ruby, CategoryType::upgrade, ReasonType::tower_perk);
}

void SetFromBuyTowerKey(MainPack& main, const TowerBuyKeyPack& answer) {
  main.SetResource(ResourceType::ruby, answer.ruby, CategoryType::buy, ReasonType::tower_keys);
  TakeIfSent(main.tower_data->keys_free_cnt, answer.keys_free_cnt, /*least=*/1);
}

void SetFromSelectTower(MainPack& main, const TowerSetSundayPack& answer, TowerType type) {
  if (answer.done) main.tower_data->tower_sunday = static_cast<int32_t>(type);
}

void SetFromCollectPath(MainPack& main, const TowerCollectPathPack& answer, int32_t master, int32_t level) {
  auto& tower = *main.tower_data;
  if (master == masterLine) tower.PathCollectedMaster.push_back(level);
  if (master == adeptLine) tower.PathCollectedAdept.push_back(level);
  // Runs for either line, since either reward can be the last one missing.
  SetPathTime(tower, answer.path_exp);
}

void SetFromCollectAll(MainPack& main, const TowerCollectAllPack& answer) {
  auto& tower = *main.tower_data;
  SetPathTime(tower, answer.path_exp);
  CollectUpTo(tower.PathCollectedAdept, tower.path_level);
  // For a player without the master path these steps must stay uncollected, or
  // CanCollect(masterLine) would refuse them if he gets it later.
  if (tower.HasMaster()) CollectUpTo(tower.PathCollectedMaster, tower.path_level);
}

// Reads nothing from the answer, so EndTimePath can pass an empty one.
void SetFromTowerResetPath(MainPack& main, const TowerResetPathPack&) {
  auto& tower = *main.tower_data;
  tower.path_master = 0;
  tower.path_battle_cnt = 0;
  tower.path_level = 0;
  // Step numbers repeat on the new path. If 3 stayed in the list, the new step 3 would already
  // look collected.
  tower.PathCollectedAdept.clear();
  tower.PathCollectedMaster.clear();
}
