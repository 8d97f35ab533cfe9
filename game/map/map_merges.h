// Functions that merge the global map's answers into the player's state. `id` is that of the mine on the map.
#pragma once
#include "game/map/map_answers.h"

struct MainPack;

void SetMapData(MainPack& main, const MapPack& answer);

// Collecting.
void SetFromClaim(MainPack& main, const MapClaimResourcePack& answer, int32_t id);
void SetFromMapAllCollect(MainPack& main, const MapClaimAllPack& answer);
void SetFromRubyCollect(MainPack& main, const MapClaimRubyPack& answer);

// Upgrades.
void SetFromUpgradeMine(MainPack& main, int32_t id, const MapUpgradePack& answer);
void SetFromUpgradeStorage(MainPack& main, int32_t id, const MapUpgradePack& answer);
