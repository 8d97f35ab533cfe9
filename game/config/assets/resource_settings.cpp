/*
 * Defines the descriptions of three plain settings records, without any logic.
 */
#include "game/config/assets/resource_settings.h"

DESCRIBE(ResourceBarSettings);
DESCRIBE(ResourceFlySettings);
DESCRIBE(ResourcePadSettings);
