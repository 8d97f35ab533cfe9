// The functions of the achievements that other features use.
#pragma once
#include "server/game_server.h"

struct OtherPlayer;

// Gives the player stars, and raises his rank if they are enough.
void giveStars(GameServer& server, uint64_t stars);

// Returns the rank of a simulated player, and his stars.
AchInfo achievementRankOf(const OtherPlayer& otherPlayer);
