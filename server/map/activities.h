// Activities are visitors that come to places on the map for some hours. The player can fight them for prizes.
#pragma once
#include "server/common.h"

// Returns whether this chest is the prize for an activity.
bool isActivityChest(ChestType chest);
// Returns how many coins the player gets for an activity that brings this amount. Perks increase it.
uint64_t coinsOfActivity(const Player& player, uint64_t coins);
