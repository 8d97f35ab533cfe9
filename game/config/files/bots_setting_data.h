// The configuration file "bots" with the opponents that the computer plays.
//
//   bool isBoss = AppSettings::Bots()->IsBoss(keyword);
#pragma once
#include "game/config/setting_data.h"

struct BotItem {
  RECORD(BotItem);
  FIELD(keyword, Text);
  FIELD(group, Text);                     // "bandit"; some bonuses work against one group
  FIELD(type_, Text);                     // "boss" or ""
  FIELD(double_damage, Text);             // the element that hurts the opponent most: "fire"
  FIELD(resist, Text);                    // the elements that it resists: "beast,poison"
};

struct BotsSettingData : SettingData<BotsSettingData> {
  using Item = BotItem;
  RECORD(BotsSettingData);
  FIELD(items, List<Ptr<BotItem>>);

  Text FileName() const override { return "bots"; }
  bool IsBoss(std::string_view key) const;
};
