// Functions that store the server's answers about the tower in the player's state. The functions for the answers
// of battles are in battle_merges.h.
#pragma once
#include "game/map/tower/tower_answers.h"

struct MainPack;

// Stores which amp the player has chosen for Sunday. An amp (amplifier) adds damage to one element.
void SetFromSelectTower(MainPack& main, const TowerSetSundayPack& answer, TowerType type);

// These three functions store what the player has paid, but don't give him what he has bought. To do that, call
// TakeAwards() afterwards for keys and for the content of a box, and MainPack::SetTowerPerk() for a perk.
void SetFromBuyTowerKey(MainPack& main, const TowerBuyKeyPack& answer);
void SetFromTowerUpgradePerk(MainPack& main, const TowerPerkUpgradePack& answer);
// Besides the payment, this stores the level of today's amp, which the stones in the box may have raised.
void SetFromTowerBoxOpen(MainPack& main, const TowerBoxOpenPack& answer, ChestOpenType type);

// These functions store what the player has collected on the tower path, or that the path has started again.
// `master` tells which reward of the step `level` he has collected: adeptLine or masterLine.
void SetFromCollectPath(MainPack& main, const TowerCollectPathPack& answer, int32_t master, int32_t level);
void SetFromCollectAll(MainPack& main, const TowerCollectAllPack& answer);
void SetFromTowerResetPath(MainPack& main, const TowerResetPathPack& answer);
