// Makes the hero that players usually have at a level. It is used for the order `level` and for all simulated
// players.
#pragma once
#include "game/player/main_pack.h"
#include "server/common/dice.h"

// Sets the hero's upgrades, items, slot levels, talents, gloves and banners. The items get the ids after
// `lastItemId`, which then becomes the id of the last new item.
void makeTypicalHero(MainPack& main, int level, Dice& dice, int& lastItemId);

// Lets the hero wear the best item for each slot that is still empty.
void dress(MainPack& main);
// Calculates how many talent points the player has spent on his talents, and how many he has earned in all.
// `unspent` is the number that he still has.
void countTalentPoints(MainPack& main, uint64_t unspent);
