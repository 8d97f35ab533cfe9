// The configuration file "perks_limit" with the highest value that each of the hero's bonuses can have.
// BonusPlayer::GetBonus applies these limits.
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

struct PerkLimitData {
  RECORD(PerkLimitData);
  FIELD(keyword, Text);                   // a BonusesType name
  FIELD(value, Text);                     // "40"

  BonusesType PerkType() const { return enumOf<BonusesType>(keyword); }
  double Limit() const;
};

struct PerksLimitSettingData : SettingData<PerksLimitSettingData> {
  using LimitData = PerkLimitData;
  RECORD(PerksLimitSettingData);
  FIELD(items, List<Ptr<PerkLimitData>>);

  Text FileName() const override { return "perks_limit"; }
  // Returns the highest value that a bonus may have. A bonus that isn't in the file has the limit 0, so it has no
  // effect.
  double GetLimitByType(BonusesType type) const;
};
