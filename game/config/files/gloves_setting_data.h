// The configuration file "gloves". A pair of gloves has one to three stars, and up to three bonuses that grow
// with the stars. In the functions, `level` is the number of stars.
//
//   auto info = AppSettings::Gloves()->GetById(gloves->id);
//   info->ForEachBonuses(gloves->lvl, [](BonusesType bonus, int percent) { … });
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

struct GlovesInfo {
  RECORD(GlovesInfo);
  FIELD(id, int) = 0;
  FIELD(keyword, Text);
  FIELD(type_, Text);                     // a GlovesType name
  FIELD(status, Text);                    // "on" or "off"
  FIELD(prices, Text);                    // rubies for the first, second and third star: "300,500,900"
  FIELD(bonus1, Text);                    // a BonusesType name
  FIELD(values1, Text);                   // the bonus at one, two and three stars, in per cent: "5,10,15"
  FIELD(bonus2, Text);
  FIELD(values2, Text);
  FIELD(bonus3, Text);
  FIELD(values3, Text);

  // The file also contains these fields, but neither the client nor the server uses them
  FIELD(value1, int) = 0;
  FIELD(value2, int) = 0;
  FIELD(value3, int) = 0;
  FIELD(values, Text);
  FIELD(points, Text);

  void Init();
  bool IsOn() const { return status == "on"; }
  ::GlovesType GlovesType() const { return enumOf<::GlovesType>(type_); }
  ::ChestType ChestType() const { return enumOf<::ChestType>(keyword); }  // for gloves from a chest
  const List<uint64_t>& Prices() const { return _prices; }
  // Returns the price of the next star for gloves with `level` stars. GetPrice(0) is the price of the gloves
  // themselves, which come with the first star.
  uint64_t GetPrice(int level) const;
  // Calls `callback` for each bonus. `percent` is the value of the bonus for gloves with `level` stars.
  void ForEachBonuses(int level, const std::function<void(BonusesType bonus, int percent)>& callback) const;

 private:
  // One of the bonuses, read from `bonus1` and `values1`, for example.
  struct GlovesBonusInfo {
    BonusesType bonus = BonusesType::none;
    List<int> _values;                    // at one, two and three stars
    int GetByLevel(int level) const;
  };

  BonusesType Bonus1() const { return enumOf<BonusesType>(bonus1); }
  BonusesType Bonus2() const { return enumOf<BonusesType>(bonus2); }
  BonusesType Bonus3() const { return enumOf<BonusesType>(bonus3); }
  void AddBonus(BonusesType bonus, const Text& values);

  List<uint64_t> _prices;
  List<GlovesBonusInfo> _bonuses;
};

struct GlovesSettingData : SettingData<GlovesSettingData> {
  RECORD(GlovesSettingData);
  FIELD(items, List<Ptr<GlovesInfo>>);

  Text FileName() const override { return "gloves"; }
  void OnLoaded() override;
  Ptr<GlovesInfo> GetById(int id) const;
  Ptr<GlovesInfo> GetByKeyword(std::string_view keyword) const;
};
