#include "game/map/activities/map_next_activity.h"

DESCRIBE_COMPONENT(MapNextActivity);
