// What the clock does to the player and to the world around him: energy, mines, activities, events, seasons.
#pragma once
#include "server/player.h"

// Brings the player up to the present, in seconds since 1970.
void letTimePass(Player& player, const Text& content, int64_t now);
