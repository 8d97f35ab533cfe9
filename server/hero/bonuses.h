// The bonuses of a hero from items, talents, gloves and so on. They are calculated in the same way as in the
// client.
#pragma once
#include <algorithm>

#include "game/player/bonus_player.h"

// Return the factor for an increase or a decrease by this percentage: more(20) is 1.2, and less(20) is 0.8.
inline double more(double percent) { return 1 + percent / 100; }
inline double less(double percent) { return std::max(1 - percent / 100, 0.0); }

// Returns the bonuses of the player or of another player. `hero` doesn't change, and needn't be initialised by
// Init.
BonusPlayer bonusesOf(const MainPack& hero);
