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
