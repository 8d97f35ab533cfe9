// Home Pier and the windmills, which grind coins while the player is away.
#pragma once
#include "game/map/map_setting_data.h"
#include "game/net/map_data.h"

// Sets what follows from the upgrade levels, which stay as they are.
void updateMine(GmDatum& mine, const Globalmap& place);
