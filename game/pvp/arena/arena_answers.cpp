#include "game/pvp/arena/arena_answers.h"

DESCRIBE(Rival);
DESCRIBE(ShopDatum);
DESCRIBE(AwardDinamic);
DESCRIBE(LastBattleLose);
DESCRIBE(ArenaPack);
DESCRIBE(ArenaChangeRivalsPost);
DESCRIBE(ArenaChangeRivalsPack);
DESCRIBE(ArenaAddHealthPack);
DESCRIBE(ArenaBuyRatingBoosterPost);
DESCRIBE(ArenaBuyRatingBoosterPack);
DESCRIBE(ArenaShopBuyPost);
DESCRIBE(ArenaShopBuyPack);
