// Checks that the client knows and shows the same state of the player as the server. Each journey does so at its
// end. A journey is a text file with steps that play the game (tests/journeys.h). If the check fails there, call
// these functions after every step of the journey to find the first step that goes wrong.
#pragma once
#include "server/game_server.h"

// Compares the client's state with the state that it would have after loading "/main" again. Returns a line for each
// difference. Leaves out countdowns and other values that change by themselves, and news, which the server sends only
// once.
List<Text> differencesFromServer(GameServer& server);

// Returns a line for each counter on the screen that doesn't show how much the player owns. While a prize still flies
// to its counter, the counters aren't checked.
List<Text> wrongCounters();
