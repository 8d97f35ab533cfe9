// Makes the hero that players of a level usually have. The test order `level` and all simulated players use such
// heroes.
#pragma once
#include "game/player/main_pack.h"
#include "server/common/dice.h"

// Gives the hero the upgrades, items, talents, gloves and banners that are usual at this level. `lastItemId` is
// the highest id that an item has. New items get the ids after it, and it is raised.
void makeTypicalHero(MainPack& main, int level, Dice& dice, int& lastItemId);

// Lets the hero wear the best item in each slot. Call this only for a hero who wears nothing yet.
void dress(MainPack& main);
// Sets how many talent points the player has spent, and how many he has got altogether. Calculates the spent points
// from his talents. `unspent` is the number of points that he still has.
void countTalentPoints(MainPack& main, uint64_t unspent);
