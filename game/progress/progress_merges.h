// Functions that store the server's answers about achievements and the battle pass in the player's state.
#pragma once
#include "game/progress/progress_answers.h"

struct MainPack;

// These functions update the player's state after he has claimed something for his achievements.
void SetFromAchievementClaimStars(MainPack& main, const AchievementClaimStarPack& answer);
void SetFromAchievementClaimAllStars(MainPack& main, const AchievementClaimAllStarPack& answer);
void SetFromAchievementClaimReward(MainPack& main, const Ptr<AchInfo>& info);  // adds the rewards that `info` contains

// These functions update the battle pass. After collecting, they only mark the levels as collected. Call
// TakeAwards() to add the prizes.
void SetFromBuyLevelBattlepass(MainPack& main, const BattlepassLevelBuyPack& answer);
void SetFromBattlepassCollect(MainPack& main, BattlePassType type, int32_t level, const BattlepassCollectPack& answer);
void SetFromBattlepassCollectAll(MainPack& main, const BattlepassCollectAllPack& answer);
