// The tower. It has six amplifiers ("amps"), one for each TowerType. Each amplifier has floors of its own, and
// becomes stronger by stones. On the tower path, the player gets prizes for the floors won with any amplifier.
#pragma once
#include "server/common/prizes.h"

// One amplifier. The references lead to the player's data.
struct TowerAmp {
  TowerType type;
  int32_t& floor;  // the next floor that the player can fight on
  StoneProgress& stone;
  float& percent;  // the bonus that the amp gives
};
// Returns the amplifier of this weekday. On Sundays, the player chooses it.
TowerAmp todaysAmp(TowerData& tower);

// Adds stones to today's amplifier. They raise its level. Returns the prizes for the new levels, as text for
// roll().
Text addStones(GameServer& server, int32_t stones);
// Moves the player up the tower path for the floors won since the last call. Returns the gift for a special step.
// The caller grants it.
Awards climbPath(GameServer& server);
