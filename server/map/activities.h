// Who comes to the map by the clock pays when he is beaten.
#pragma once
#include "server/common.h"

bool isVisitors(ChestType chest);
// Of so many coins, what the player gets with his perks.
uint64_t coinsOfActivity(const Player& player, uint64_t coins);
