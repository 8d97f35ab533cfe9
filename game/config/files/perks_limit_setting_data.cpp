/*
 * Finds the first limit entry whose keyword names the requested bonus, and converts its text to a
 * number: "40" gives 40.
 */
#include "game/config/files/perks_limit_setting_data.h"

#include "game/core/find.h"
#include "game/core/string_extensions.h"

DESCRIBE(PerkLimitData);
DESCRIBE(PerksLimitSettingData);

double PerkLimitData::Limit() const { return StringExtensions::ToDouble(value); }

double PerksLimitSettingData::GetLimitByType(BonusesType type) const {
  auto limit = FindFirst(items, [&](const PerkLimitData& item) { return item.PerkType() == type; });
  return limit ? limit->Limit() : 0;
}
