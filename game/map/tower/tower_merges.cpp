// The tower's answers in the player's state.
#include "engine/core/clock.h"
#include "game/config/files/global_setting_data.h"
#include "game/core/analytics/stat_data.h"
#include "game/core/if_sent.h"
#include "game/map/tower/tower_answers.h"
#include "game/player/collected_levels.h"
#include "game/player/main_pack.h"

using enum CategoryType;
using R = ReasonType;
using Res = ResourceType;

namespace {
void SetPathTime(TowerData& tower, int32_t seconds) {
  if (seconds < 0) return;
  tower.path_exp = seconds;
  tower.InitTimePath = gameClock.real;
}
}  // namespace

void MainPack::SetFromTowerBoxOpen(const TowerBoxOpenPack& answer, ChestOpenType type) {
  SetResource(Res::ruby, answer.ruby, ResourceStatData::GetCategoryByOpenType(type), R::tower_chest);
  tower_data->SetProgress(answer.tower_amp_lvl, answer.tower_amp_progress);
  if (answer.tower_amp_val >= 0) tower_data->SetPercentDamage(answer.tower_amp_val);
  if (type == ChestOpenType::free && tower_data->box_free_open > 0) --tower_data->box_free_open;
}

// The configured values are sums: a higher level takes the place of the one below it.
void MainPack::SetTowerPerk(BonusesType type, int32_t level) {
  const auto& values = GlobalSettingData::Instance()->tower_perk_upgrade_vals;
  auto found = TowerPerks.find(type);
  if (found == TowerPerks.end()) {
    TowerPerks[type] = ListExtensions::GetByIndex(values, level);
    return;
  }
  found->second += ListExtensions::GetByIndex(values, level);
  if (level > 0) found->second -= ListExtensions::GetByIndex(values, level - 1);
}

void MainPack::SetFromTowerUpgradePerk(const TowerPerkUpgradePack& answer) { SetResource(Res::ruby, answer.ruby, upgrade, R::tower_perk); }

void MainPack::SetFromBuyTowerKey(const TowerBuyKeyPack& answer) {
  SetResource(Res::ruby, answer.ruby, buy, R::tower_keys);
  TakeIfSent(tower_data->keys_free_cnt, answer.keys_free_cnt, 1);
}

void MainPack::SetFromSelectTower(const TowerSetSundayPack& answer, TowerType type) {
  if (answer.done) tower_data->tower_sunday = static_cast<int32_t>(type);
}

void MainPack::SetFromCollectPath(const TowerCollectPathPack& answer, int32_t master, int32_t level) {
  if (master == 1) tower_data->PathCollectedMaster.push_back(level);
  if (master == 0) tower_data->PathCollectedAdept.push_back(level);
  SetPathTime(*tower_data, answer.path_exp);
}

void MainPack::SetFromCollectAll(const TowerCollectAllPack& answer) {
  SetPathTime(*tower_data, answer.path_exp);
  CollectUpTo(tower_data->PathCollectedAdept, tower_data->path_level);
  if (tower_data->HasMaster()) CollectUpTo(tower_data->PathCollectedMaster, tower_data->path_level);
}

void MainPack::SetFromTowerResetPath(const TowerResetPathPack&) {
  tower_data->path_master = tower_data->path_battle_cnt = tower_data->path_level = 0;
  tower_data->PathCollectedAdept.clear();
  tower_data->PathCollectedMaster.clear();
}
