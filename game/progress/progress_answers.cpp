/*
 * Holds one DESCRIBE for each RECORD type that the header declares.
 */
#include "game/progress/progress_answers.h"

DESCRIBE(AchievementClaimStarPost);
DESCRIBE(AchievementClaimStarPack);
DESCRIBE(AchievementClaimAllStarPack);
DESCRIBE(BattlepassCollectPost);
DESCRIBE(BattlepassCollectPack);
DESCRIBE(BattlepassCollectAllPack);
DESCRIBE(BattlepassLevelBuyPack);
