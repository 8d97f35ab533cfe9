#include "game/map/activities/map_activity_popup.h"

DESCRIBE_COMPONENT(MapActivityPopup);
