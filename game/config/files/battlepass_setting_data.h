// The configuration file "battlepass": the prizes of the seasons' levels.
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"
#include "game/core/item_data.h"

struct BattlepassSeason {
  RECORD(BattlepassSeason);
  FIELD(season_id, int) = 0;
  FIELD(start_date, int) = 0;
  FIELD(end_date, int) = 0;
  FIELD(set_keyword, Text);
  FIELD(template_, Text);
};

struct PassPrize {
  Text text;
  AwardType type = AwardType::none;
  uint64_t amount = 0;
};

// The prizes of one level: "gadget_tokens", "jewelry_item:ring".
struct BattlepassTmplDefault {
  RECORD(BattlepassTmplDefault);
  FIELD(level, int) = 0;
  FIELD(free_prize, Text);
  FIELD(free_amount, uint64_t) = 0;
  FIELD(advanced_prize, Text);
  FIELD(advanced_amount, uint64_t) = 0;
  FIELD(luxury_prize, Text);
  FIELD(luxury_amount, uint64_t) = 0;

  AwardType FreeAwardType = AwardType::none;
  AwardType AdvancedAwardType = AwardType::none;
  AwardType LuxuryAwardType = AwardType::none;
  Text JewelrySlotType;                    // of a jewel among the luxury prizes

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

  Levels BattlepassTemplates;              // the levels of the season that is on, once Init has chosen them
  int MaxLevel = 0;

  Text FileName() const override { return "battlepass"; }
  void Init(TemplateType type);
  Levels GetListByTemplate(TemplateType type) const;
  Ptr<BattlepassTmplDefault> GetByLevel(int level) const;
};
