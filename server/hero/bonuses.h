// What a hero is worth, in a fight and around the map, by the same arithmetic that his sheet shows.
#pragma once
#include <algorithm>

#include "game/player/bonus_player.h"

// What a perk of so many percent multiplies by.
inline double more(double percent) { return 1 + percent / 100; }
inline double less(double percent) { return std::max(1 - percent / 100, 0.0); }

// Of the player or of anybody else, as the server keeps them: `hero` needs no Init and stays as it is.
BonusPlayer bonusesOf(const MainPack& hero);
