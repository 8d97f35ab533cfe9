// What a hero is worth in a fight, by the same arithmetic that his sheet shows.
#pragma once
#include "game/player/bonus_player.h"

// Of the player or of anybody else, as the server keeps them: `hero` needs no Init and stays as it is.
BonusPlayer bonusesOf(const MainPack& hero);
