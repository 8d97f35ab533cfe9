// Achievements and the battle pass in the player's state.
#include "game/config/files/global_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/player/collected_levels.h"
#include "game/player/main_pack.h"
#include "game/progress/progress_answers.h"

using enum CategoryType;
using R = ReasonType;
using Res = ResourceType;

void MainPack::SetFromAchievementClaimReward(const Ptr<AchInfo>& info) {
  AddResource(Res::coins, info->claim_coins, collect, R::achievement);
  AddResource(Res::talents, info->claim_tal_pts, collect, R::achievement);
  info->claim_coins = info->claim_tal_pts = 0;
  EventController::TalentAction.report("get_shard", "", 0, static_cast<int32_t>(profile->tal_used_pts),
                                       static_cast<int32_t>(GetResource(Res::talents)));
}

void MainPack::SetFromAchievementClaimStars(const AchievementClaimStarPack& answer) {
  if (answer.info) ach_info = answer.info;
}
void MainPack::SetFromAchievementClaimAllStars(const AchievementClaimAllStarPack& answer) {
  if (answer.info) ach_info = answer.info;
}

void MainPack::SetFromBuyLevelBattlepass(const BattlepassLevelBuyPack& answer) {
  SetResource(Res::ruby, answer.ruby, buy, R::battlepass);
  battlepass->level = answer.new_level;
}

void MainPack::SetFromBattlepassCollect(BattlePassType type, int32_t level, const BattlepassCollectPack&) {
  if (type == BattlePassType::free) battlepass->FreeLevels.push_back(level);
  if (type == BattlePassType::advanced && battlepass->HasAdvanced()) battlepass->AdvancedLevels.push_back(level);
  if (type == BattlePassType::luxury && battlepass->HasLuxury()) battlepass->LuxuryLevels.push_back(level);
}

void MainPack::SetFromBattlepassCollectAll(const BattlepassCollectAllPack&) {
  CollectUpTo(battlepass->FreeLevels, battlepass->level);
  int32_t paid = std::min(battlepass->level, GlobalSettingData::Instance()->battlepass_base_levels);      // those after them are free
  if (battlepass->HasAdvanced()) CollectUpTo(battlepass->AdvancedLevels, paid);
  if (battlepass->HasLuxury()) CollectUpTo(battlepass->LuxuryLevels, paid);
}
