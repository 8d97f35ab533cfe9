// The part of the achievements that other features use.
#pragma once
#include "server/game_server.h"

struct OtherPlayer;

// Gives the player stars, and the ranks that these stars are enough for.
void giveStars(GameServer& server, uint64_t stars);

// Returns the stars of all goals that a simulated player has reached, and his rank.
AchInfo achievementRankOf(const OtherPlayer& otherPlayer);
