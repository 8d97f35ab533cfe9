/*
 * Expands DESCRIBE_COMPONENT for MapNextActivity in one source file, not in the header.
 */
#include "game/map/map_next_activity.h"

DESCRIBE_COMPONENT(MapNextActivity);
