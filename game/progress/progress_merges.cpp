/*
 * Writes server answers into the MainPack that the caller passes in, and sends no requests itself.
 * Star claims replace the whole achievement record, while battle pass answers change single
 * fields. The collect functions ignore their answer and work from the pass's own state, so
 * `pass.level` must be current before they run.
 */
#include "game/progress/progress_merges.h"

#include "game/config/files/global_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/player/collected_levels.h"
#include "game/player/main_pack.h"

// Adds the claimed coins and talent points to the player's state. Also reports to analytics how many talent points
// he has now.
void SetFromAchievementClaimReward(MainPack& main, const Ptr<AchInfo>& info) {
  main.AddResource(ResourceType::coins, info->claim_coins, CategoryType::collect, ReasonType::achievement);
  main.AddResource(ResourceType::talents, info->claim_tal_pts, CategoryType::collect, ReasonType::achievement);
  // Clearing the amounts means that a second call with the same `info` adds nothing.
  info->claim_coins = 0;
  info->claim_tal_pts = 0;

  auto usedTalents = static_cast<int32_t>(main.profile->tal_used_pts);
  auto freeTalents = static_cast<int32_t>(main.GetResource(ResourceType::talents));
  EventController::TalentAction.report("get_shard", /*talentName=*/"", /*talentLevel=*/0, usedTalents, freeTalents);
}

void SetFromAchievementClaimStars(MainPack& main, const AchievementClaimStarPack& answer) {
  // An answer without `info` leaves the old record in place.
  if (answer.info) main.ach_info = answer.info;
}
void SetFromAchievementClaimAllStars(MainPack& main, const AchievementClaimAllStarPack& answer) {
  if (answer.info) main.ach_info = answer.info;
}

void SetFromBuyLevelBattlepass(MainPack& main, const BattlepassLevelBuyPack& answer) {
  // The answer holds the balance after paying, so it's set, not subtracted.
  main.SetResource(ResourceType::ruby, answer.ruby, CategoryType::buy, ReasonType::battlepass);
  main.battlepass->level = answer.new_level;
}

void SetFromBattlepassCollect(MainPack& main, BattlePassType type, int32_t level, const BattlepassCollectPack&) {
  auto& pass = *main.battlepass;
  if (type == BattlePassType::free) pass.FreeLevels.push_back(level);
  // A paid tier that the player doesn't own is skipped without an error.
  if (type == BattlePassType::advanced && pass.HasAdvanced()) pass.AdvancedLevels.push_back(level);
  if (type == BattlePassType::luxury && pass.HasLuxury()) pass.LuxuryLevels.push_back(level);
}

void SetFromBattlepassCollectAll(MainPack& main, const BattlepassCollectAllPack&) {
  auto& pass = *main.battlepass;
  CollectUpTo(pass.FreeLevels, pass.level);

  // Only base levels have prizes of all tiers. The levels after them have only free prizes.
  int32_t lastLevel = std::min(pass.level, GlobalSettingData::Instance()->battlepass_base_levels);
  // With 30 base levels and a pass at level 35, the paid tiers stop at 30, but the free one uses
  // 35.
  if (pass.HasAdvanced()) CollectUpTo(pass.AdvancedLevels, lastLevel);
  if (pass.HasLuxury()) CollectUpTo(pass.LuxuryLevels, lastLevel);
}
