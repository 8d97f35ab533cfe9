// The configuration file "talents": what the player can buy for talent points.
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

// One talent. Levels count from 1; its lists hold one entry per level.
struct TalentInfo {
  RECORD(TalentInfo);
  FIELD(id, int) = 0;
  FIELD(max_lvl, int) = 0;
  FIELD(values, Text);
  FIELD(points, Text);
  FIELD(open_pts, int) = 0;                // points spent before it can be bought
  FIELD(selector, Text);                   // figures or equipment types to choose from
  FIELD(state, Text);
  FIELD(name, Text);                       // for analytics

  bool isPercent = false;
  List<FigureType> selectFigures;
  List<EquipmentType> selectArmors;

  void Init();
  bool IsReady() const { return state == "on"; }
  bool IsSelectFigure() const { return !selectFigures.empty(); }
  bool IsSelectArmor() const { return !selectArmors.empty(); }
  int GetPrice(int level) const;           // from this level to the next
  Text GetValue(int level) const;          // the value at the level after this one

 private:
  List<int> _points;
  List<Text> _values;
};

struct TalentsSettingData : SettingData<TalentsSettingData> {
  using Item = TalentInfo;
  RECORD(TalentsSettingData);
  FIELD(items, List<Ptr<TalentInfo>>);

  Text FileName() const override { return "talents"; }
  void OnLoaded() override;
  Ptr<TalentInfo> GetById(int id) const;

  // The talents that the hero's arithmetic knows by number; 0 when there is none.
  int GetIdTalenBonus(BonusesType bonus) const;
  int GetIdTalentBooster(std::string_view keyword) const;
  int GetIdTalentSelectArmorSlot() const { return 14; }    // more health for a chosen kind of equipment
  int GetIdTalentLegendaryArmorSlot() const { return 22; } // more health for legendary equipment
  int GetIdBattleGadgetBonus() const { return 24; }

 private:
  Map<int, Ptr<TalentInfo>> _items;
};
