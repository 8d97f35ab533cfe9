// The rules of the tower, calculated from the global settings: the levels of the amps, the values and prices of
// the perks, and the length of the tower path.
//
// An amp (amplifier) adds damage to the figures of one element. The player raises its level by stones, which he
// wins in the tower. A perk is a bonus for the player's hero, such as more health. The player finds perks in the
// tower, and can buy upgrades for them.
#pragma once
#include "game/config/files/global_setting_data.h"
#include "game/player/tower_data.h"

constexpr int32_t lastPerkLevel = 5;

// One level of an amp, and what this level adds to the levels before it.
struct AmpLevel {
  bool isSpecial = false;                  // the level also gives a perk
  int32_t stones = 0;                      // how many stones the level needs
  float percent = 0;                       // more damage for the amp's figures, in per cent of the hero's damage
};

class TowerRules {
 public:
  explicit TowerRules(const GlobalSettingData& global = *GlobalSettingData::Instance()) : _global(global) {}

  AmpLevel Level(int32_t level) const;  // a level of any amp, because all amps have the same levels
  // Returns on which day of the week an amp is active, and which bonus it gives. Returns null if the
  // amp has no day.
  Ptr<TowerAmpsInfo> AmpInfo(TowerType amp) const;

  // These functions return the value and the price of a perk's level, or 0 for a level that isn't in the settings.
  float PerkPercent(int32_t level) const;
  uint64_t PerkPrice(int32_t level) const;

  // Returns true when the player has reached the last step. A path without steps is never finished.
  bool IsPathFinished(const TowerData& tower) const;

 private:
  const GlobalSettingData& _global;
};

// The two rows of rewards on the tower path. The server uses the same numbers.
constexpr int32_t adeptLine = 0;         // the rewards for all players
constexpr int32_t masterLine = 1;        // the rewards for players who own the master path
inline bool HasRewardToCollect(const TowerData& tower) { return tower.HasAdeptCollect() || tower.HasMasterCollect(); }

inline bool IsSunday(const TowerData& tower) { return tower.tower_weekday == static_cast<int32_t>(DayType::sunday); }
// Returns a part of the damage, rounded to a whole number. `share` is a fraction: 0.15 means 15 %.
uint64_t ShareOfDamage(float share, uint64_t damage);
