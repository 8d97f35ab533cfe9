/*
 * Describes the record of tab icons that the header declares.
 */
#include "game/config/assets/arena_settings.h"

DESCRIBE(ArenaMenuIcons);
