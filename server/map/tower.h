// The tower. It has six amplifiers ("amps"), one for each TowerType. Each weekday has its own amplifier. Each
// amplifier has floors of its own, and stones raise its level and its bonus. On the tower path, the player gets
// prizes for the floors that he has won with any amplifier.
#pragma once
#include "server/common/prizes.h"

// One amplifier. The references lead to the player's data.
struct TowerAmp {
  TowerType type;
  int32_t& floor;  // the next floor that the player can fight on
  StoneProgress& stone;
  float& percent;  // the bonus that the amplifier gives
};
// Returns the amplifier of today. On Sundays, the player chooses it.
TowerAmp todaysAmp(TowerData& tower);

// Adds stones to today's amplifier, which raise its level. Returns the prizes for the new levels as text, which
// roll() understands.
Text addStones(GameServer& server, int32_t stones);
// Moves the player up the tower path for the floors that he has won since the last call. Returns the gift for a
// special step, which the caller must grant.
Awards climbPath(GameServer& server);
