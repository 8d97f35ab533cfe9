// Who comes to the bay by the clock pays when he is beaten.
#pragma once
#include "server/harbour.h"

bool isVisitors(ChestType chest);
// Of so many coins, what the player gets with his perks.
uint64_t coinsOfVisit(const Player& player, uint64_t coins);
