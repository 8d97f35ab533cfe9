// The Long Round between its fights.
#pragma once
#include "server/harbour.h"

// That champion is next: he gets his tricks, and the player new perks to pick from.
void callChampion(Player& player, int number);
