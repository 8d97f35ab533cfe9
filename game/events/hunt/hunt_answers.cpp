#include "game/events/hunt/hunt_answers.h"

DESCRIBE(LootData);
DESCRIBE(BossesLoot);
DESCRIBE(HuntPack);
DESCRIBE(HuntJoinPack);
DESCRIBE(HuntResetPack);
DESCRIBE(HuntBuyBattlePack);
DESCRIBE(HuntBuyTokensPack);
DESCRIBE(HuntClaimTokenPack);
DESCRIBE(HuntBoxOpenPost);
DESCRIBE(HuntBoxOpenPack);
DESCRIBE(HuntBuyTrophyPost);
DESCRIBE(HuntBuyTrophyPack);
