// What the answer to "/main" contains besides the saved data of the player.
//
// News is an event that the client shows once, such as `top_wins`, `last_arena_season` or `server_announce`. A
// feature gives the player his rewards at once and writes the news into `player.main`. The next "/main" sends the
// news and then removes it.
//
// Values that are computed for each answer, such as red dots and offers, are added by a rule:
//
//   FOR_MAIN { if (hasFreeChest(server)) answer.indicators.push_back("shop"); }
#pragma once
#include "server/game_server.h"

struct MainAddition {
  void (*add)(GameServer& server, MainPack& answer);
};
#define FOR_MAIN RULE_(MainAddition, void, ([[maybe_unused]] GameServer & server, [[maybe_unused]] MainPack & answer))
