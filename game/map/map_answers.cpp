/*
 * Expands DESCRIBE once for each record that map_answers.h declares with RECORD.
 */
#include "game/map/map_answers.h"

DESCRIBE(MapPack);
DESCRIBE(MapClaimResourcePost);
DESCRIBE(MapClaimResourcePack);
// The requests behind this pack and MapClaimRubyPack send no data, so neither has a Post record.
DESCRIBE(MapClaimAllPack);
DESCRIBE(MapClaimRubyPack);
DESCRIBE(MapUpgradePost);
DESCRIBE(MapUpgradePack);
