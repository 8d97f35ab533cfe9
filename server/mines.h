// Home Pier and the windmills, which grind coins while the player is away.
#pragma once
#include "game/config/files/map_setting_data.h"
#include "game/player/main_pack.h"

// Sets what follows from the upgrade levels, which stay as they are.
void updateMine(GmDatum& mine, const Globalmap& place);
// From now on it is the player's, if it wasn't before.
GmDatum& mineAt(MainPack& main, int place);
