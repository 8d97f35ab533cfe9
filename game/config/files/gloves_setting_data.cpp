#include "game/config/files/gloves_setting_data.h"

#include "game/core/find.h"
#include "game/core/string_extensions.h"

DESCRIBE(GlovesInfo);
DESCRIBE(GlovesSettingData);

void GlovesInfo::Init() {
  _prices.clear();
  for (const auto& price : StringExtensions::ToStrings(prices, ','))
    _prices.push_back(StringExtensions::ToUlong(price));
  if (_prices.empty()) _prices.push_back(0);

  _bonuses.clear();
  for (const auto& [bonus, values] : {std::pair{Bonus1(), values1}, {Bonus2(), values2}, {Bonus3(), values3}})
    if (bonus != BonusesType::none) _bonuses.push_back({bonus, StringExtensions::ToInts(values, ',')});
}

uint64_t GlovesInfo::GetPrice(int level) const { return ListExtensions::GetByIndex(_prices, level); }

int GlovesInfo::GlovesBonusInfo::GetByLevel(int level) const { return ListExtensions::GetByIndex(_values, level - 1); }

void GlovesInfo::ForEachBonuses(int level, const std::function<void(BonusesType, int)>& callback) const {
  for (const auto& bonus : _bonuses) callback(bonus.bonus, bonus.GetByLevel(std::clamp(level, 1, 3)));
}

void GlovesSettingData::OnLoaded() {
  for (const auto& item : items)
    if (item) item->Init();
}

Ptr<GlovesInfo> GlovesSettingData::GetById(int id) const { return FindFirst(items, &GlovesInfo::id, id); }
Ptr<GlovesInfo> GlovesSettingData::GetByKeyword(std::string_view keyword) const {
  return FindFirst(items, &GlovesInfo::keyword, keyword);
}
