// Functions that store the server's answers about the global map in the player's state, and report them to
// analytics. `id` tells which mine the answer is about. (A "mine" is a place that the player has won. It
// produces coins.)
#pragma once
#include "game/map/map_answers.h"

struct MainPack;

void SetMapData(MainPack& main, const MapPack& answer);

// These functions store that the player has claimed coins or rubies.
void SetFromClaim(MainPack& main, const MapClaimResourcePack& answer, int32_t id);
void SetFromMapAllCollect(MainPack& main, const MapClaimAllPack& answer);
void SetFromRubyCollect(MainPack& main, const MapClaimRubyPack& answer);

// These functions store that the player has upgraded a mine: its speed (SetFromUpgradeMine) or its capacity
// (SetFromUpgradeStorage).
void SetFromUpgradeMine(MainPack& main, int32_t id, const MapUpgradePack& answer);
void SetFromUpgradeStorage(MainPack& main, int32_t id, const MapUpgradePack& answer);
