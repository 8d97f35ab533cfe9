// The lighthouse: six lenses, each with its own floors and its polish, and the Keeper's stairs.
#pragma once
#include "server/harbour/prizes.h"

// One lens in the player's state.
struct Lens {
  TowerType type;
  int32_t& floor;                          // the next one to climb
  StoneProgress& stone;
  float& percent;
};
// On Sundays it is the one that the player has picked.
Lens todaysLens(TowerData& tower);

// Today's. Returns the prizes that its new levels bring.
Text polishLens(GameServer& server, int32_t stones);
// Follows the floors that were counted since the last time. Returns what is given on the way, to be granted.
Awards climbStairs(GameServer& server);
