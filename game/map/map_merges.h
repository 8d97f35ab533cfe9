// Functions that store the server's answers about the global map in the player's state, and report them to
// analytics. `id` is the id of the mine on the map.
#pragma once
#include "game/map/map_answers.h"

struct MainPack;

void SetMapData(MainPack& main, const MapPack& answer);

// Store a claim of coins or rubies.
void SetFromClaim(MainPack& main, const MapClaimResourcePack& answer, int32_t id);
void SetFromMapAllCollect(MainPack& main, const MapClaimAllPack& answer);
void SetFromRubyCollect(MainPack& main, const MapClaimRubyPack& answer);

// Store an upgrade of a mine.
void SetFromUpgradeMine(MainPack& main, int32_t id, const MapUpgradePack& answer);
void SetFromUpgradeStorage(MainPack& main, int32_t id, const MapUpgradePack& answer);
