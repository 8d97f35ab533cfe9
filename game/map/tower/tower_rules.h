// The tower's numbers: what a level of an amp takes and brings, what a perk is worth, where the tower path end.
#pragma once
#include "game/config/files/global_setting_data.h"
#include "game/player/tower_data.h"

// The two lines of rewards on the tower path, as the server numbers them.
constexpr int32_t adeptLine = 0, masterLine = 1;
constexpr int32_t lastPerkLevel = 5;

struct AmpLevel {
  bool isSpecial = false;                  // it teaches a perk
  int32_t stones = 0;                      // needed to reach it
  float percent = 0;                       // of the hero's damage, added to the amp's chains
};

class TowerRules {
 public:
  explicit TowerRules(const GlobalSettingData& global = *GlobalSettingData::Instance()) : _global(global) {}

  AmpLevel Level(int32_t level) const;
  // The day and the bonus of an amp; none for what isn't in the week.
  Ptr<TowerAmpsInfo> DayOf(TowerType amp) const;

  // 0 for levels that aren't listed.
  float PerkPercent(int32_t level) const;
  uint64_t PerkPrice(int32_t level) const;

  // Stairs without steps are never finished.
  bool IsPathFinished(const TowerData& tower) const;

 private:
  const GlobalSettingData& _global;
};

inline bool IsSunday(const TowerData& tower) { return tower.tower_weekday == static_cast<int32_t>(DayType::sunday); }
inline bool HasRewardWaiting(const TowerData& tower) { return tower.HasAdeptCollect() || tower.HasMasterCollect(); }
// So much of the hero's damage, to the nearest whole number; halves go up.
uint64_t ShareOfDamage(float share, uint64_t damage);
