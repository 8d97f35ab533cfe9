// The tower: six amps, each with its own floors and its polish, and the tower path.
#pragma once
#include "server/common/prizes.h"

// One amp in the player's state.
struct TowerAmp {
  TowerType type;
  int32_t& floor;                          // the next one to climb
  StoneProgress& stone;
  float& percent;
};
// On Sundays it is the one that the player has picked.
TowerAmp todaysAmp(TowerData& tower);

// Today's. Returns the prizes that its new levels bring.
Text addStones(GameServer& server, int32_t stones);
// Follows the floors that were counted since the last time. Returns what is given on the way, to be granted.
Awards climbPath(GameServer& server);
