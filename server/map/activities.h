// Activities are visitors that come to places on the map for some hours. The player can fight them for prizes.
#pragma once
#include "server/common.h"

// Returns whether any of the activities has this chest as its prize.
bool isActivityChest(ChestType chest);
// Returns the coins that an activity of any kind brings, after the player's perk has increased them.
uint64_t coinsOfActivity(const Player& player, uint64_t coins);
