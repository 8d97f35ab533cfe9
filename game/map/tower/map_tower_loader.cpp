#include "game/map/tower/map_tower_loader.h"

DESCRIBE_COMPONENT(MapTowerLoader);
