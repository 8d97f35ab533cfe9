// Mines earn coins while the player is away: the Home Pier (`homePier`) and the windmills that the player has
// won. With premium, a ruby mine earns rubies.
#pragma once
#include "game/config/files/map_setting_data.h"
#include "game/player/main_pack.h"

// Calculates the speed, the capacity and the prices of a mine from its upgrade levels and the owner's perks.
void updateMine(GmDatum& mine, const MainPack& owner);
// Returns the mine at this place. If the player doesn't own it yet, it is added to the player's mines.
GmDatum& findOrAddMine(MainPack& main, int place);
// Puts rubies into the ruby mine, as many as there is room for.
void addToRubyMine(PremiumData& premium, int64_t rubies);
// Lets all mines earn for the time from `before` to `now`. Call this before this time is subtracted from
// `premium->expire`, because the ruby mine earns until premium ends.
void workMines(MainPack& main, int64_t before, int64_t now);
