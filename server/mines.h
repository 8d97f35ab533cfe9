// Home Pier and the windmills, which grind coins while the player is away.
#pragma once
#include "game/config/files/map_setting_data.h"
#include "game/player/map_data.h"

// Sets what follows from the upgrade levels, which stay as they are.
void updateMine(GmDatum& mine, const Globalmap& place);
