/*
 * Describes the arena's window classes to the component system; their methods are inline.
 */
#include "game/pvp/arena/arena_popups.h"

DESCRIBE_COMPONENT(ArenaPopup);
DESCRIBE_COMPONENT(ArenaStartBattlePopup);
DESCRIBE_COMPONENT(ArenaLosePopup);
DESCRIBE_COMPONENT(ArenaWinPopup);
DESCRIBE_COMPONENT(NewLeaguePopup);
DESCRIBE_COMPONENT(EndLeagueSeasonPopup);
