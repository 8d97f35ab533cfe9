/*
 * Keeps the stock of a booster, and works out its talent bonus and its reduced price.
 */
#include "game/player/booster.h"

#include <cmath>

#include "game/config/app_settings.h"
#include "game/config/files/talents_setting_data.h"
#include "game/core/string_extensions.h"
#include "game/player/main_server_data.h"

DESCRIBE(Booster);

void Booster::Use() {
  if (count > 0) --count;
}

void Booster::AddCount(int32_t add) {
  count += add;
  ChangeCount(count);
}

int BoosterTalentBonus(const Text& keyword) {
  int id = AppSettings::Talents()->GetIdTalentBooster(keyword);
  auto talent = AppSettings::Talents()->GetById(id);
  auto owned = MainServerData::Own()->TalentData.GetTalentData(id);
  bool hasTalent = talent && owned && owned->level > 0;
  if (!hasTalent) return 0;

  // Level 1 reads the value at index 0; the check above rules out a negative index.
  return StringExtensions::ToInt(talent->GetValue(owned->level - 1));
}

uint64_t CalcPriceDiscount(uint64_t price, int percent) {
  // Computes in double to keep the fraction for rounding: 199 at 30 per cent is 59.7, so 60.
  return static_cast<uint64_t>(std::nearbyint(static_cast<double>(price) * percent / 100));
}
