/*
 * Describes the board's records and picks templates and bonus figures from their fields.
 */
#include "game/config/assets/board_settings.h"

DESCRIBE(FigureSettings);
DESCRIBE(BoardSettings);
DESCRIBE(ChainSettings);

Template BoardSettings::GetBoosterPrefab(BoosterType booster) const {
  switch (booster) {
    case BoosterType::hammer: return hammerPrefab;
    case BoosterType::paint: return paintPrefab;
    case BoosterType::vortex: return vortexPrefab;
    case BoosterType::clock: return clockPrefab;
    default: return {};
  }
}

FigureType ChainSettings::GetBonusByLength(int length) const {
  // The highest limit comes first, because a long chain reaches the lower ones too: with limits 3,
  // 5 and 9, length 6 gives X5.
  if (length >= X9BonusChainLength) return FigureType::X9;
  if (length >= X5BonusChainLength) return FigureType::X5;
  if (length >= X3BonusChainLength) return FigureType::X3;
  return FigureType::none;
}
