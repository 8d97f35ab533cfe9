/*
 * Describes the records for loading the clan tab, founding a clan, changing ranks, building rooms
 * and buying tokens.
 */
#include "game/clans/clan_answers.h"

DESCRIBE(ClansPack);
DESCRIBE(ClansCreatePost);
DESCRIBE(ClansCreatePack);
DESCRIBE(ClansChangeRankPost);
DESCRIBE(ClansChangeRankPack);
DESCRIBE(ClansBuildStartPost);
DESCRIBE(ClansBuildStartPack);
DESCRIBE(ClansBuildSpeedupPack);
DESCRIBE(ClansBuyTokensPost);
DESCRIBE(ClansBuyTokensPack);
