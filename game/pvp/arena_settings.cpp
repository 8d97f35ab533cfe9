/*
 * Holds only the DESCRIBE entry of ArenaMenuIcons, without any logic.
 */
#include "game/pvp/arena_settings.h"

DESCRIBE(ArenaMenuIcons);
