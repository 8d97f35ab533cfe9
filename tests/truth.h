// Whether the client tells the player the truth. Journeys ask at their end; whoever changes how answers enter the
// player's state can ask after every step.
#pragma once
#include "server/game_server.h"

// The client's whole state beside what a fresh "/main" would make of it: a line for each thing that differs. Times that
// run, and news, which the server tells only once, don't count.
List<Text> untrueState(GameServer& server);

// Counters on the screen that don't show what the player owns. None while something is on its way to one.
List<Text> untrueCounters();
