#include "game/map/tower/tower_rules.h"

#include <cmath>

#include "game/core/find.h"

// Returns how many stones an amp (amplifier) needs for this level, and how much damage the level adds. Each level
// that is divisible by `tower_special_level` is special, and has other numbers.
AmpLevel TowerRules::Level(int32_t level) const {
  int32_t interval = _global.tower_special_level;
  bool isSpecial = interval != 0 && level % interval == 0;

  AmpLevel result;
  result.isSpecial = isSpecial;
  result.stones = isSpecial ? _global.tower_resources_special_limit : _global.tower_resources_limit;
  result.percent = isSpecial ? _global.tower_amp_special_value : _global.tower_amp_value;
  return result;
}

Ptr<TowerAmpsInfo> TowerRules::AmpInfo(TowerType amp) const {
  return FindFirst(_global.tower_amps_list, [amp](const TowerAmpsInfo& info) { return info.TowerType() == amp; });
}

float TowerRules::PerkPercent(int32_t level) const {
  return ListExtensions::GetByIndex(_global.tower_perk_upgrade_vals, level);
}
uint64_t TowerRules::PerkPrice(int32_t level) const {
  return ListExtensions::GetByIndex(_global.tower_perk_upgrade_prices, level);
}

bool TowerRules::IsPathFinished(const TowerData& tower) const {
  return !_global.tower_path_list.empty() && tower.path_level == std::ssize(_global.tower_path_list);
}

uint64_t ShareOfDamage(float share, uint64_t damage) {
  float part = std::round(share * static_cast<float>(damage));
  return static_cast<uint64_t>(std::max(part, 0.f));
}
