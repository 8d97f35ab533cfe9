// A higher level of a jewelry slot adds damage to the jewel in it, and unlocks the jewel's bonuses.
#pragma once
#include "game/core/item_data.h"

// Returns the damage that a jewelry slot adds to the jewel in it: for each level of the slot, `percentByLevel` per
// cent of the jewel's own damage.
uint64_t JewelrySlotDamage(const ItemData& jewel, int slotLevel, float percentByLevel);

// Returns the slot level that unlocks a bonus of a legendary jewel, or 0 if the bonus is unlocked already.
// `neededLevels` contains the slot level that each of the jewel's bonuses needs.
int JewelryBonusLockLevel(const List<int>& neededLevels, size_t bonusIndex, int slotLevel);
