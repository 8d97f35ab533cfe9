// Mines earn coins while the player is away. They are the Home Pier (`homePier`) and the windmills that the player
// has won. With premium, a ruby mine earns rubies.
#pragma once
#include "game/config/files/map_setting_data.h"
#include "game/player/main_pack.h"

// Calculates the speed, the capacity and the prices of a mine from its upgrade levels and the owner's perks.
void updateMine(GmDatum& mine, const MainPack& owner);
// Returns the player's mine at this place. If he doesn't have it yet, gives it to him.
GmDatum& findOrAddMine(MainPack& main, int place);
// Puts rubies into the ruby mine, as many as there is room for.
void addToRubyMine(PremiumData& premium, int64_t rubies);
// Lets all mines earn coins and rubies for the time from `before` to `now`. Call this before the passed time is
// subtracted from `premium->expire`, because the ruby mine earns only until premium ends.
void workMines(MainPack& main, int64_t before, int64_t now);
