#include "game/map/tower/tower_answers.h"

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
