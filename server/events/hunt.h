// The hunt between its fights.
#pragma once
#include "server/common.h"

// That boss is next: he gets his tricks, and the player new perks to pick from.
void callBoss(Player& player, int number);
