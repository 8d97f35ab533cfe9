/*
 * Places the DESCRIBE lines of both finish records in one source file.
 */
#include "game/battle/battle_stat_data.h"

DESCRIBE(LevelFinishStatData);
DESCRIBE(StageFinishStatData);
