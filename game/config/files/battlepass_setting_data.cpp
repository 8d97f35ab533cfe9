/*
 * Prepares the prize table of one season for lookups by level. Init picks the table, and each of
 * its levels then works out its award types from the prize texts. GetByLevel searches only the
 * picked table, so before Init it finds nothing, and Prize would report the type none.
 */
#include "game/config/files/battlepass_setting_data.h"

#include <algorithm>

#include "game/core/find.h"
#include "game/core/string_extensions.h"

DESCRIBE(BattlepassSeason);
DESCRIBE(BattlepassTmplDefault);
DESCRIBE(BattlepassSettingData);

namespace {
// Returns the award type of a prize such as "jewelry_item:ring1".
AwardType AwardTypeOf(const Text& prize) {
  // A prize without a colon, such as "gadget_tokens", gives a single part, so part 0 is the type
  // in both forms.
  auto parts = StringExtensions::ToStrings(prize, ':');
  return Enums::FixAwardType(ListExtensions::GetEnumByInidex<AwardType>(parts, 0));
}
}  // namespace

void BattlepassTmplDefault::Init() {
  FreeAwardType = AwardTypeOf(free_prize);
  AdvancedAwardType = AwardTypeOf(advanced_prize);
  LuxuryAwardType = AwardTypeOf(luxury_prize);

  if (LuxuryAwardType == AwardType::jewelry_item) {
    auto parts = StringExtensions::ToStrings(luxury_prize, ':');
    JewelrySlotType = ListExtensions::GetByIndex(parts, 1);  // "ring1" in "jewelry_item:ring1"
  }
}

PassPrize BattlepassTmplDefault::Prize(BattlePassType tier) const {
  // Relies on the types that Init has set. Any other tier gives an empty text, type none and
  // amount 0.
  switch (tier) {
    case BattlePassType::free: return {free_prize, FreeAwardType, free_amount};
    case BattlePassType::advanced: return {advanced_prize, AdvancedAwardType, advanced_amount};
    case BattlePassType::luxury: return {luxury_prize, LuxuryAwardType, luxury_amount};
    default: return {};
  }
}

// Chooses the table of prizes that the present season uses.
void BattlepassSettingData::Init(TemplateType type) {
  BattlepassTemplates = GetListByTemplate(type);
  // The loop below uses each entry without a check, so null entries must go first. This changes
  // only the copied list, not the loaded table.
  std::erase(BattlepassTemplates, nullptr);
  // Starts again from 0, because an earlier call may have chosen a table with more levels.
  MaxLevel = 0;
  for (const auto& entry : BattlepassTemplates) {
    MaxLevel = std::max(MaxLevel, entry->level);
    entry->Init();
  }
}

BattlepassSettingData::Levels BattlepassSettingData::GetListByTemplate(TemplateType type) const {
  switch (type) {
    case TemplateType::default_: return battlepass_tmpl_default;
    case TemplateType::template1: return battlepass_tmpl_template1;
    case TemplateType::template2: return battlepass_tmpl_template2;
    case TemplateType::template13: return battlepass_tmpl_template3;  // a season calls the third table "template13"
    default: return {};
  }
}

Ptr<BattlepassTmplDefault> BattlepassSettingData::GetByLevel(int level) const {
  return FindFirst(BattlepassTemplates, &BattlepassTmplDefault::level, level);
}
