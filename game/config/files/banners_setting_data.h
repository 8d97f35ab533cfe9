// The configuration file "banners". A banner is shown behind the player in battles and gives the player a bonus.
// The bonus grows with the banner's level.
//
//   auto info = AppSettings::Banners()->GetById(banner->id);
//   int percent = info->GetBonusValue(banner->lvl);
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

struct BannerItem {
  RECORD(BannerItem);
  FIELD(id, int) = 0;
  FIELD(status, Text);                    // "on" or "off"
  FIELD(bonus, Text);                     // a BonusesType name
  FIELD(value1, int) = 0;                 // the bonus at levels 1, 2 and 3, in per cent
  FIELD(value2, int) = 0;
  FIELD(value3, int) = 0;
  FIELD(name, Text);                      // the name in analytics

  bool IsOn() const { return status == "on"; }
  BonusesType Bonus() const { return enumOf<BonusesType>(bonus); }
  int GetBonusValue(int level) const {
    if (level == 3) return value3;
    if (level == 2) return value2;
    return value1;
  }
};

struct BannersSettingData : SettingData<BannersSettingData> {
  using Item = BannerItem;
  RECORD(BannersSettingData);
  FIELD(items, List<Ptr<BannerItem>>);

  Text FileName() const override { return "banners"; }
  Ptr<BannerItem> GetById(int id) const;
};
