// Home Pier and the windmills grind coins while the player is away; with premium the grotto gathers rubies.
#pragma once
#include "game/config/files/map_setting_data.h"
#include "game/player/main_pack.h"

// Sets what follows from the upgrade levels, which stay as they are, and from its owner's perks.
void updateMine(GmDatum& mine, const MainPack& owner);
// From now on it is the player's, if it wasn't before.
GmDatum& findOrAddMine(MainPack& main, int place);
// As many as fit in.
void addToRubyMine(PremiumData& premium, int64_t rubies);
// Before premium is run down by the same time.
void workMines(MainPack& main, int64_t before, int64_t now);
