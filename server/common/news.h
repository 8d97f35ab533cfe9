// What "/main" tells beyond the player's lasting state. News (`top_wins`, `last_arena_season`, `server_announce` …) is
// written into `player.main` when it happens, granted at once, and told by one "/main" only. What is worked out anew
// each time, such as red dots and offers, a feature adds to the answer:
//
//   FOR_MAIN { if (hasFreeChest(server)) answer.indicators.push_back("shop"); }
#pragma once
#include "server/game_server.h"

struct MainAddition {
  void (*add)(GameServer& server, MainPack& answer);
};
#define FOR_MAIN RULE_(MainAddition, void, ([[maybe_unused]] GameServer & server, [[maybe_unused]] MainPack & answer))
