// By the request "/main", the client loads the player's whole state. Besides his saved data, the answer contains
// news and values that are calculated for each answer.
//
// News is an event that the client shows once, such as `top_wins`, `last_arena_season` or `server_announce`. A
// feature gives the player his rewards at once and writes the news into `player.main`. The next "/main" sends the
// news and then removes it.
//
// The calculated values, such as red dots and offers, are added by functions:
//
//   FOR_MAIN(GameServer& server, MainPack& answer) {
//     if (hasFreeChest(server)) answer.indicators.push_back("shop");
//   }
#pragma once
#include "server/game_server.h"

struct MainAddition {
  void (*add)(GameServer& server, MainPack& answer);
};
#define FOR_MAIN(Server, Answer) RULE_(MainAddition, void, ([[maybe_unused]] Server, [[maybe_unused]] Answer))
