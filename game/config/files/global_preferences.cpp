// What the global settings remember on the device beside their file, and the pacing of advertisements built on it.
#include <algorithm>

#include "engine/files/preferences.h"
#include "game/config/files/global_setting_data.h"

namespace {
Preferences& Stored() { return Preferences::current(); }
}  // namespace

int GlobalSettingData::StartGameCount() { return Stored().getInt("StartGameCount"); }
void GlobalSettingData::StartGameCount(int count) { Stored().setInt("StartGameCount", count); }
bool GlobalSettingData::OpenedGloves() const { return Stored().getInt("OpenGloves") != 0; }
void GlobalSettingData::OpenedGloves(bool opened) { Stored().setInt("OpenGloves", opened); }
bool GlobalSettingData::ShownPrivacyPolicy() const { return Stored().getInt("PrivacyPolicy") != 0; }
void GlobalSettingData::ShownPrivacyPolicy(bool accepted) { Stored().setInt("PrivacyPolicy", accepted); }
int GlobalSettingData::PlayBattleCount() const { return Stored().getInt("PlayBattleCount", autoads_end_repeat()); }
void GlobalSettingData::PlayBattleCount(int count) { Stored().setInt("PlayBattleCount", count); }

void GlobalSettingData::EndBattle(int level) {
  if (!IsAutoads(level)) return;
  int count = PlayBattleCount() + 1;
  PlayBattleCount(count >= autoads_end_repeat() ? 0 : count);
}

void GlobalSettingData::ShowAds(int level) {
  if (!IsAutoads(level)) return;
  int count = PlayBattleCount();
  if (count == autoads_end_repeat()) --count;
  PlayBattleCount(std::max(count - battle_interstitial_reduction(), 0));
}

bool GlobalSettingData::IsAdsDayRevive(int usedToday) const {
  int limit = battle_revive_ads_day_limit();
  return limit == -1 || (limit != 0 && usedToday < limit);
}
