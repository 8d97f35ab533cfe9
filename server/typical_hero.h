// The hero that people usually have at a level: the player after the order `level`, and every made-up player.
#pragma once
#include "game/player/main_pack.h"
#include "server/common/dice.h"

// Upgrades, one item in every open slot, slot levels, talents, gloves and banners. Items get the ids after `lastItem`.
void makeTypicalHero(MainPack& main, int level, Dice& dice, int& lastItem);

// He puts on the best that he has.
void dress(MainPack& main);
// The points spent are the prices of all talent levels reached.
void countTalentPoints(MainPack& main, uint64_t unspent);
