// The configuration file "battlepass" with the prizes for each level of the battle pass. The file has four tables
// of prizes, called templates, and each season uses one of them. So call Init with the season's table first:
//
//   AppSettings::Battlepass()->Init(TemplateType::template1);
//   auto prizes = AppSettings::Battlepass()->GetByLevel(5);
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"
#include "game/core/item_data.h"

struct BattlepassSeason {
  RECORD(BattlepassSeason);
  FIELD(season_id, int) = 0;
  FIELD(start_date, int) = 0;             // in seconds since 1970
  FIELD(end_date, int) = 0;
  FIELD(set_keyword, Text);               // the season's theme: "kraken"
  FIELD(template_, Text);                 // the season's table of prizes, a TemplateType name
};

struct PassPrize {
  Text text;                              // as in the file: "jewelry_item:ring1"
  AwardType type = AwardType::none;
  uint64_t amount = 0;
};

// The prizes of one level of the battle pass. All four prize tables use this struct, not only the default one. A
// level has up to three prizes: one for everybody (free), one for players with premium (advanced) and one for
// players in a high arena league (luxury). A prize is the name of an AwardType, such as "gadget_tokens". Some have
// a detail after a colon, such as "jewelry_item:ring1".
struct BattlepassTmplDefault {
  RECORD(BattlepassTmplDefault);
  FIELD(level, int) = 0;
  FIELD(free_prize, Text);
  FIELD(free_amount, uint64_t) = 0;
  FIELD(advanced_prize, Text);
  FIELD(advanced_amount, uint64_t) = 0;
  FIELD(luxury_prize, Text);
  FIELD(luxury_amount, uint64_t) = 0;

  // Set by Init.
  AwardType FreeAwardType = AwardType::none;
  AwardType AdvancedAwardType = AwardType::none;
  AwardType LuxuryAwardType = AwardType::none;
  Text JewelrySlotType;                   // if the luxury prize is a jewel: "ring1"

  void Init();
  PassPrize Prize(BattlePassType tier) const;
};

struct BattlepassSettingData : SettingData<BattlepassSettingData> {
  using Levels = List<Ptr<BattlepassTmplDefault>>;
  RECORD(BattlepassSettingData);
  FIELD(battlepass, List<Ptr<BattlepassSeason>>);
  FIELD(battlepass_tmpl_default, List<Ptr<BattlepassTmplDefault>>);
  FIELD(battlepass_tmpl_template1, List<Ptr<BattlepassTmplDefault>>);
  FIELD(battlepass_tmpl_template2, List<Ptr<BattlepassTmplDefault>>);
  FIELD(battlepass_tmpl_template3, List<Ptr<BattlepassTmplDefault>>);

  // The levels of the current season. Set by Init.
  Levels BattlepassTemplates;
  int MaxLevel = 0;

  Text FileName() const override { return "battlepass"; }
  void Init(TemplateType type);
  Ptr<BattlepassTmplDefault> GetByLevel(int level) const;  // in the current season
  Levels GetListByTemplate(TemplateType type) const;
};
