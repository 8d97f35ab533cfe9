// The configuration file "banners": the battle banners and their bonuses.
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

struct BannerItem {
  RECORD(BannerItem);
  FIELD(id, int) = 0;
  FIELD(status, Text);
  FIELD(bonus, Text);
  FIELD(value1, int) = 0;
  FIELD(value2, int) = 0;
  FIELD(value3, int) = 0;
  FIELD(name, Text);                       // for analytics

  bool IsOn() const { return status == "on"; }
  BonusesType Bonus() const { return enumOf<BonusesType>(bonus); }
  int GetBonusValue(int level) const { return level == 3 ? value3 : level == 2 ? value2 : value1; }
};

struct BannersSettingData : SettingData<BannersSettingData> {
  using Item = BannerItem;
  RECORD(BannersSettingData);
  FIELD(items, List<Ptr<BannerItem>>);

  Text FileName() const override { return "banners"; }
  Ptr<BannerItem> GetById(int id) const;
};
