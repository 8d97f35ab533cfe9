// The bonuses that a hero gets from items, talents, gloves and so on. They are calculated in the same way as in
// the client.
#pragma once
#include <algorithm>

#include "game/player/bonus_player.h"

// Return the factor for an increase or a decrease by so many per cent: more(20) is 1.2, and less(20) is 0.8.
inline double more(double percent) { return 1 + percent / 100; }
inline double less(double percent) { return std::max(1 - percent / 100, 0.0); }

// Returns the bonuses of a hero, who can be the player's or another player's. `hero` itself doesn't change.
BonusPlayer bonusesOf(const MainPack& hero);
