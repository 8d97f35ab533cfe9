// A higher level of a jewelry slot adds damage to the jewel in it, and unlocks the jewel's bonuses.
#pragma once
#include "game/core/item_data.h"

// Returns the damage that a jewelry slot adds to the jewel in it.
uint64_t JewelrySlotDamage(const ItemData& jewel, int slotLevel, float percentByLevel);

// A legendary jewel has several bonuses. Each is locked until the jewel's slot has reached a certain level.
// Returns the slot level that unlocks the bonus with this index, or 0 if the bonus is unlocked.
int JewelryBonusLockLevel(const List<int>& neededLevels, size_t bonusIndex, int slotLevel);
