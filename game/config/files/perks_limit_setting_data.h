// The configuration file "perks_limit": how far each of the hero's bonuses can grow.
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

struct PerkLimitData {
  RECORD(PerkLimitData);
  FIELD(keyword, Text);
  FIELD(value, Text);

  BonusesType PerkType() const { return enumOf<BonusesType>(keyword); }
  double Limit() const;
};

struct PerksLimitSettingData : SettingData<PerksLimitSettingData> {
  using LimitData = PerkLimitData;
  RECORD(PerksLimitSettingData);
  FIELD(items, List<Ptr<PerkLimitData>>);

  Text FileName() const override { return "perks_limit"; }
  double GetLimitByType(BonusesType type) const;           // 0 when there is none: then the bonus has no effect
};
