// The configuration file "talents". A talent gives the player a bonus. The player buys its levels
// with talent points.
//
//   auto info = AppSettings::Talents()->GetById(talent->id);
//   Text bonus = info->GetValue(talent->level - 1);
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

struct TalentInfo {
  RECORD(TalentInfo);
  FIELD(id, int) = 0;
  FIELD(max_lvl, int) = 0;                // the highest level
  FIELD(values, Text);                    // the bonus at levels 1, 2, …: "2,4,6,8,10"
  FIELD(points, Text);                    // the price of each level in talent points: "1,1,2,2,3"
  FIELD(open_pts, int) = 0;               // points that the player must have spent on other talents before
  FIELD(selector, Text);                  // what the player can choose the talent for: "fire,ice" or "helmet,boots"
  FIELD(state, Text);                     // "on" or "off"
  FIELD(name, Text);                      // the name in analytics

  // Set by Init from the fields above.
  bool isPercent = false;                 // the values are per cent
  List<FigureType> selectFigures;
  List<EquipmentType> selectArmors;

  void Init();
  bool IsReady() const { return state == "on"; }
  bool IsSelectFigure() const { return !selectFigures.empty(); }
  bool IsSelectArmor() const { return !selectArmors.empty(); }
  int GetPrice(int currentLevel) const;   // the price of the level after `currentLevel`
  // Returns the bonus at a level. `index` is this level minus 1. For level 0, returns "0".
  Text GetValue(int index) const;

 private:
  void ReadChoices();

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

  // Return the id of the talent that raises a bonus or makes a booster stronger. Return 0 if there is no such
  // talent.
  int GetIdTalenBonus(BonusesType bonus) const;
  int GetIdTalentBooster(std::string_view keyword) const;

  // The ids of talents with a special effect, which the program has to know.
  int GetIdTalentSelectArmorSlot() const { return 14; }     // more health from a chosen kind of equipment
  int GetIdTalentLegendaryArmorSlot() const { return 22; }  // more health from legendary equipment
  int GetIdBattleGadgetBonus() const { return 24; }         // the gadget of a chosen element charges faster

 private:
  Map<int, Ptr<TalentInfo>> _items;       // by id
};
