// Tells when something in the player's state expires, and starts a new day without asking the server.
#pragma once
#include <cstdint>

struct MainPack;

// Returns the seconds until the next thing in the player's state expires, such as premium, an event, a duel or
// the day itself. Returns at most the seconds of one day.
int32_t SecondsToNextEnd(const MainPack& main);

// Sets all daily counters back to 0. The client does this without the server, because it doesn't request the
// player's state during a battle, and a new day may begin then.
void ResetDailyCounters(MainPack& main);
