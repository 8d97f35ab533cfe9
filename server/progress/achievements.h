// What other features need of the achievements.
#pragma once
#include "server/game_server.h"

// With the ranks that they bring.
void giveStars(GameServer& server, uint64_t stars);
