#include "game/player/jewelry_slot.h"

#include <algorithm>

#include "engine/core/decimal.h"

uint64_t JewelrySlotDamage(const ItemData& jewel, int slotLevel, float percentByLevel) {
  Decimal damageInPercent = Decimal(jewel.damage) * Decimal(percentByLevel) * slotLevel;
  return (damageInPercent * Decimal(0.01)).rounded(0).whole();
}

// Returns the slot level that the bonus needs, or 0 if the bonus is unlocked. A bonus also stays locked while an
// earlier one is locked.
int JewelryBonusLockLevel(const List<int>& neededLevels, size_t bonusIndex, int slotLevel) {
  if (bonusIndex >= neededLevels.size()) return 0;

  bool isLocked = false;
  for (size_t i = 0; i <= bonusIndex; ++i)
    if (neededLevels[i] > slotLevel) isLocked = true;

  // The levels rise from bonus to bonus, as in [0, 5, 10]. So the level for this bonus also unlocks those before it.
  return isLocked ? std::max(neededLevels[bonusIndex], 0) : 0;
}
