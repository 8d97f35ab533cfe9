/*
 * Contains only the descriptions of three settings types, without any logic.
 */
#include "game/ui/resource_settings.h"

DESCRIBE(ResourceBarSettings);
DESCRIBE(ResourceFlySettings);
DESCRIBE(ResourcePadSettings);
