/*
 * Tells whether an opponent is a boss; an unknown keyword counts as no boss.
 */
#include "game/config/files/bots_setting_data.h"

#include "game/core/find.h"

DESCRIBE(BotItem);
DESCRIBE(BotsSettingData);

bool BotsSettingData::IsBoss(std::string_view key) const {
  auto boss = FindFirst(items, [&](const BotItem& bot) { return bot.keyword == key && bot.type_ == "boss"; });
  return boss != nullptr;
}
