// The configuration file "bots": the opponents of ordinary battles.
#pragma once
#include "game/config/setting_data.h"

struct BotItem {
  RECORD(BotItem);
  FIELD(keyword, Text);
  FIELD(group, Text);
  FIELD(type_, Text);                      // "boss" marks a boss
  FIELD(double_damage, Text);
  FIELD(resist, Text);
};

struct BotsSettingData : SettingData<BotsSettingData> {
  using Item = BotItem;
  RECORD(BotsSettingData);
  FIELD(items, List<Ptr<BotItem>>);

  Text FileName() const override { return "bots"; }
  bool IsBoss(std::string_view key) const;
};
