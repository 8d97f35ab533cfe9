// What time does to the player's state between two answers of the server.
#pragma once
#include <cstdint>

struct MainPack;

// Seconds until the next of its pieces ends, be it the day, premium, an event or a duel; a day at most.
int32_t TillNextEnd(const MainPack& main);
// All that every day sets back. Also in a battle, where the server isn't asked.
void BeginDay(MainPack& main);
