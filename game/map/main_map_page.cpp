#include "game/map/main_map_page.h"

DESCRIBE_COMPONENT(MainMapPage);
