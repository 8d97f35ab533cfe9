#include "game/map/tower/tower_merges.h"

#include "engine/core/clock.h"
#include "game/config/files/global_setting_data.h"
#include "game/core/analytics/stat_data.h"
#include "game/core/if_sent.h"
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

void SetFromTowerBoxOpen(MainPack& main, const TowerBoxOpenPack& answer, ChestOpenType type) {
  main.SetResource(Res::ruby, answer.ruby, ResourceStatData::GetCategoryByOpenType(type), R::tower_chest);
  main.tower_data->SetProgress(answer.tower_amp_lvl, answer.tower_amp_progress);
  if (answer.tower_amp_val >= 0) main.tower_data->SetPercentDamage(answer.tower_amp_val);
  if (type == ChestOpenType::free && main.tower_data->box_free_open > 0) --main.tower_data->box_free_open;
}

void SetFromTowerUpgradePerk(MainPack& main, const TowerPerkUpgradePack& answer) {
  main.SetResource(Res::ruby, answer.ruby, upgrade, R::tower_perk);
}

void SetFromBuyTowerKey(MainPack& main, const TowerBuyKeyPack& answer) {
  main.SetResource(Res::ruby, answer.ruby, buy, R::tower_keys);
  TakeIfSent(main.tower_data->keys_free_cnt, answer.keys_free_cnt, 1);
}

void SetFromSelectTower(MainPack& main, const TowerSetSundayPack& answer, TowerType type) {
  if (answer.done) main.tower_data->tower_sunday = static_cast<int32_t>(type);
}

void SetFromCollectPath(MainPack& main, const TowerCollectPathPack& answer, int32_t master, int32_t level) {
  if (master == 1) main.tower_data->PathCollectedMaster.push_back(level);
  if (master == 0) main.tower_data->PathCollectedAdept.push_back(level);
  SetPathTime(*main.tower_data, answer.path_exp);
}

void SetFromCollectAll(MainPack& main, const TowerCollectAllPack& answer) {
  SetPathTime(*main.tower_data, answer.path_exp);
  CollectUpTo(main.tower_data->PathCollectedAdept, main.tower_data->path_level);
  if (main.tower_data->HasMaster()) CollectUpTo(main.tower_data->PathCollectedMaster, main.tower_data->path_level);
}

void SetFromTowerResetPath(MainPack& main, const TowerResetPathPack&) {
  main.tower_data->path_master = main.tower_data->path_battle_cnt = main.tower_data->path_level = 0;
  main.tower_data->PathCollectedAdept.clear();
  main.tower_data->PathCollectedMaster.clear();
}
