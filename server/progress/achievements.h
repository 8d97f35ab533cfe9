// The part of the achievements that other features use.
#pragma once
#include "server/game_server.h"

// Gives the player stars, and the ranks that these stars are enough for.
void giveStars(GameServer& server, uint64_t stars);
