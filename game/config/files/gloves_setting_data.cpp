#include "game/config/files/gloves_setting_data.h"

#include "game/core/find.h"
#include "game/core/string_extensions.h"

DESCRIBE(GlovesInfo);
DESCRIBE(GlovesSettingData);

// Reads the lists of prices and bonuses, which the file stores as texts.
void GlovesInfo::Init() {
  _prices.clear();
  for (const auto& price : StringExtensions::ToStrings(prices, ','))
    _prices.push_back(StringExtensions::ToUlong(price));
  // Gloves can have as many stars as they have prices. Without prices, they have one star, which costs nothing.
  if (_prices.empty()) _prices.push_back(0);

  _bonuses.clear();
  AddBonus(Bonus1(), values1);
  AddBonus(Bonus2(), values2);
  AddBonus(Bonus3(), values3);
}

void GlovesInfo::AddBonus(BonusesType bonus, const Text& valuesText) {
  if (bonus == BonusesType::none) return;
  _bonuses.push_back({bonus, StringExtensions::ToInts(valuesText, ',')});
}

// Returns the price of the star that follows `level` stars. The price of the first star is at index 0.
uint64_t GlovesInfo::GetPrice(int level) const { return ListExtensions::GetByIndex(_prices, level); }

// Returns the bonus at `level` stars. The bonus at one star is at index 0.
int GlovesInfo::GlovesBonusInfo::GetByLevel(int level) const { return ListExtensions::GetByIndex(_values, level - 1); }

void GlovesInfo::ForEachBonuses(int level, const std::function<void(BonusesType, int)>& callback) const {
  // The file has values for one to three stars. For gloves without stars, use the values of the first star.
  int stars = std::clamp(level, 1, 3);
  for (const auto& bonus : _bonuses) callback(bonus.bonus, bonus.GetByLevel(stars));
}

void GlovesSettingData::OnLoaded() {
  for (const auto& item : items)
    if (item) item->Init();
}

Ptr<GlovesInfo> GlovesSettingData::GetById(int id) const { return FindFirst(items, &GlovesInfo::id, id); }
Ptr<GlovesInfo> GlovesSettingData::GetByKeyword(std::string_view keyword) const {
  return FindFirst(items, &GlovesInfo::keyword, keyword);
}
