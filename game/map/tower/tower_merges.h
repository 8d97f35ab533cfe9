// Functions that merge the tower's answers into the player's state. What a battle in the tower changes stands in
// battle_merges.h.
#pragma once
#include "game/map/tower/tower_answers.h"

struct MainPack;

void SetFromSelectTower(MainPack& main, const TowerSetSundayPack& answer, TowerType type);  // the tower for Sunday

// Keys, perks and chests. Afterwards TakeAwards adds the keys or the content of the chest, and MainPack::SetTowerPerk
// raises the perk.
void SetFromBuyTowerKey(MainPack& main, const TowerBuyKeyPack& answer);
void SetFromTowerUpgradePerk(MainPack& main, const TowerPerkUpgradePack& answer);
void SetFromTowerBoxOpen(MainPack& main, const TowerBoxOpenPack& answer, ChestOpenType type);

// The reward path. `master` is 1 for the master row and 0 for the adept row.
void SetFromCollectPath(MainPack& main, const TowerCollectPathPack& answer, int32_t master, int32_t level);
void SetFromCollectAll(MainPack& main, const TowerCollectAllPack& answer);
void SetFromTowerResetPath(MainPack& main, const TowerResetPathPack& answer);
