#include "game/pvp/duels/duels_emblems_block.h"

DESCRIBE_COMPONENT(DuelsEmblemsBlock);
