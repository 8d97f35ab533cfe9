// Activities are visitors that come to places on the map for some hours. The player can fight them for prizes.
#pragma once
#include "server/common.h"

// Returns whether any of the activities has this chest as its prize.
bool isActivityChest(ChestType chest);
// Returns the coins that an activity really brings. `coins` is their number before the player's perk increases it.
uint64_t coinsOfActivity(const Player& player, uint64_t coins);
