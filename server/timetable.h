// What is on in the harbour, by the clock alone: visits on the map, events, duels, the season pass, the calendar, the lens.
#pragma once
#include "game/player/tower_data.h"

// 0 to 5, in the order of TowerType. On Sundays it is the one that the player has picked.
size_t todaysLens(const TowerData& tower);
