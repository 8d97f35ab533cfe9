// Compares what the client knows and shows with the state in the server. Each journey does so at its end. If you change
// how answers enter the player's state, call these functions after every step to find the first wrong one.
#pragma once
#include "server/game_server.h"

// Compares the client's state with the state that a new answer to "/main" would give it. Returns a line for each
// difference. Doesn't compare values that change with time alone, such as countdowns, nor news, because the
// server sends it only once.
List<Text> untrueState(GameServer& server);

// Returns a line for each counter on the screen that doesn't show what the player owns. Returns nothing while a prize
// still flies to its counter.
List<Text> untrueCounters();
