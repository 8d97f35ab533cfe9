// The configuration file "gloves": the pairs of gloves, what they cost and what they give at each star.
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

struct GlovesInfo {
  RECORD(GlovesInfo);
  FIELD(id, int) = 0;
  FIELD(keyword, Text);
  FIELD(type_, Text);
  FIELD(status, Text);
  FIELD(bonus1, Text);                     // BonusesType names
  FIELD(value1, int) = 0;
  FIELD(values1, Text);                    // the bonus at one star, two stars, …: "5,10,15"
  FIELD(bonus2, Text);
  FIELD(value2, int) = 0;
  FIELD(values2, Text);
  FIELD(bonus3, Text);
  FIELD(value3, int) = 0;
  FIELD(values3, Text);
  FIELD(values, Text);
  FIELD(points, Text);
  FIELD(prices, Text);                     // in rubies: to buy the pair, then each further star

  // One of the pair's bonuses.
  struct GlovesBonusInfo {
    BonusesType bonus = BonusesType::none;
    List<int> _values;                     // by star, from one
    int GetByLevel(int level) const;
  };

  void Init();
  bool IsOn() const { return status == "on"; }
  ::GlovesType GlovesType() const { return enumOf<::GlovesType>(type_); }
  ::ChestType ChestType() const { return enumOf<::ChestType>(keyword); }
  BonusesType Bonus1() const { return enumOf<BonusesType>(bonus1); }
  BonusesType Bonus2() const { return enumOf<BonusesType>(bonus2); }
  BonusesType Bonus3() const { return enumOf<BonusesType>(bonus3); }
  const List<uint64_t>& Prices() const { return _prices; }
  uint64_t GetPrice(int level) const;      // from this number of stars to the next
  // The bonuses at a number of stars, taken as one to three.
  void ForEachBonuses(int level, const std::function<void(BonusesType, int)>& callback) const;

 private:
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
