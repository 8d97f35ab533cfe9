// Changes that the client makes to the player's state by itself, because time has passed since the server's last
// answer.
#pragma once
#include <cstdint>

struct MainPack;

// Returns the seconds until something in the player's state ends: the day, premium, an event, a duel and so on.
// Returns a day if nothing ends earlier.
int32_t SecondsToNextEnd(const MainPack& main);

// Sets all daily counters back to 0. The client does this itself, because a new day may begin during a battle, when
// it doesn't ask the server for the state.
void ResetDailyCounters(MainPack& main);
