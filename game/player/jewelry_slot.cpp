#include "game/player/jewelry_slot.h"

#include <algorithm>
#include <ranges>

#include "engine/core/decimal.h"

uint64_t JewelrySlotDamage(const ItemData& jewel, int slotLevel, float percentByLevel) {
  Decimal damageInPercent = Decimal(jewel.damage) * Decimal(percentByLevel) * slotLevel;
  return (damageInPercent * Decimal(0.01)).rounded(0).whole();
}

// Returns the slot level that the bonus needs, or 0 if the bonus is unlocked. Bonuses are unlocked in their order.
// So a bonus is still locked if the slot's level is too low for any bonus before it.
int JewelryBonusLockLevel(const List<int>& neededLevels, size_t bonusIndex, int slotLevel) {
  if (bonusIndex >= neededLevels.size()) return 0;

  auto levelsUpToBonus = neededLevels | std::views::take(bonusIndex + 1);
  bool isLocked = std::ranges::any_of(levelsUpToBonus, [slotLevel](int needed) { return needed > slotLevel; });
  return isLocked ? std::max(neededLevels[bonusIndex], 0) : 0;
}
