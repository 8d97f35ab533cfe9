#include "game/progress/progress_merges.h"

#include "game/config/files/global_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/player/collected_levels.h"
#include "game/player/main_pack.h"

using enum CategoryType;
using R = ReasonType;
using Res = ResourceType;

void SetFromAchievementClaimReward(MainPack& main, const Ptr<AchInfo>& info) {
  main.AddResource(Res::coins, info->claim_coins, collect, R::achievement);
  main.AddResource(Res::talents, info->claim_tal_pts, collect, R::achievement);
  info->claim_coins = info->claim_tal_pts = 0;
  EventController::TalentAction.report("get_shard", "", 0, static_cast<int32_t>(main.profile->tal_used_pts),
                                       static_cast<int32_t>(main.GetResource(Res::talents)));
}

void SetFromAchievementClaimStars(MainPack& main, const AchievementClaimStarPack& answer) {
  if (answer.info) main.ach_info = answer.info;
}
void SetFromAchievementClaimAllStars(MainPack& main, const AchievementClaimAllStarPack& answer) {
  if (answer.info) main.ach_info = answer.info;
}

void SetFromBuyLevelBattlepass(MainPack& main, const BattlepassLevelBuyPack& answer) {
  main.SetResource(Res::ruby, answer.ruby, buy, R::battlepass);
  main.battlepass->level = answer.new_level;
}

void SetFromBattlepassCollect(MainPack& main, BattlePassType type, int32_t level, const BattlepassCollectPack&) {
  if (type == BattlePassType::free) main.battlepass->FreeLevels.push_back(level);
  if (type == BattlePassType::advanced && main.battlepass->HasAdvanced())
    main.battlepass->AdvancedLevels.push_back(level);
  if (type == BattlePassType::luxury && main.battlepass->HasLuxury()) main.battlepass->LuxuryLevels.push_back(level);
}

void SetFromBattlepassCollectAll(MainPack& main, const BattlepassCollectAllPack&) {
  CollectUpTo(main.battlepass->FreeLevels, main.battlepass->level);
  int32_t paid = std::min(main.battlepass->level,
                          GlobalSettingData::Instance()->battlepass_base_levels);  // those after them are free
  if (main.battlepass->HasAdvanced()) CollectUpTo(main.battlepass->AdvancedLevels, paid);
  if (main.battlepass->HasLuxury()) CollectUpTo(main.battlepass->LuxuryLevels, paid);
}
