#include "game/events/moon/moon_answers.h"

DESCRIBE(EpisodesLoot);
DESCRIBE(MoonPack);
DESCRIBE(MoonJoinPack);
DESCRIBE(MoonResetPack);
DESCRIBE(MoonBuyResourcePack);
DESCRIBE(MoonBoxOpenPost);
DESCRIBE(MoonBoxOpenPack);
