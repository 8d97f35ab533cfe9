/*
 * Expands DESCRIBE_COMPONENT for MapActivityPopup in one source file, not in the header.
 */
#include "game/map/map_activity_popup.h"

DESCRIBE_COMPONENT(MapActivityPopup);
