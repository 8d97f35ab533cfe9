#include "game/battle/battle_answers.h"

DESCRIBE(GadgetsLoad);
DESCRIBE(BattleArr);
DESCRIBE(LeagueAward);
DESCRIBE(BattleStepPost);
DESCRIBE(BattleStepPack);
DESCRIBE(BattleBoosterPost);
DESCRIBE(BattleBoosterPack);
DESCRIBE(BattleAirstrikePack);
DESCRIBE(AdsWinPack);
DESCRIBE(ChestPartPost);
DESCRIBE(ChestPartPack);
