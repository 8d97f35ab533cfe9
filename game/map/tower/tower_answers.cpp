/*
 * Gives each RECORD of the header its DESCRIBE, and looks up the coins for one step of the tower
 * path.
 */
#include "game/map/tower/tower_answers.h"

#include "game/core/find.h"

DESCRIBE(AdeptPathCoins);
DESCRIBE(TowerPack);
DESCRIBE(TowerTopPost);
DESCRIBE(TowerBoxOpenPost);
DESCRIBE(TowerBoxOpenPack);
DESCRIBE(TowerPerkUpgradePack);
DESCRIBE(TowerBuyKeyPost);
DESCRIBE(TowerBuyKeyPack);
DESCRIBE(TowerSetSundayPost);
DESCRIBE(TowerSetSundayPack);
DESCRIBE(TowerCollectPathPost);
DESCRIBE(TowerCollectPathPack);
DESCRIBE(TowerCollectAllPack);
DESCRIBE(TowerResetPathPack);

uint64_t TowerPack::GetAdeptCoinsByLevel(int32_t level) const {
  auto step = FindFirst(adept_path_coins, &AdeptPathCoins::level, level);
  // 0 can also mean a listed step whose `coins` kept its default, so callers can't tell the two
  // apart.
  return step ? step->coins : 0;
}
