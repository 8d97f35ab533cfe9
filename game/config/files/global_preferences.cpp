// The functions of GlobalSettingData that save values on the device, and those that use them to decide when an
// advertisement opens by itself.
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

// Before the first battle, the count is one step from its end. So the first battle is followed by an advertisement.
int GlobalSettingData::PlayBattleCount() const { return Stored().getInt("PlayBattleCount", autoads_end_repeat()); }
void GlobalSettingData::PlayBattleCount(int count) { Stored().setInt("PlayBattleCount", count); }

void GlobalSettingData::EndBattle(int level) {
  if (!IsAutoads(level)) return;

  int count = PlayBattleCount() + 1;
  bool isAdDue = count >= autoads_end_repeat();
  PlayBattleCount(isAdDue ? 0 : count);
}

void GlobalSettingData::ShowAds(int level) {
  if (!IsAutoads(level)) return;

  int count = PlayBattleCount();
  if (count == autoads_end_repeat()) --count;      // the count before the first battle
  int reducedCount = count - battle_interstitial_reduction();
  PlayBattleCount(std::max(reducedCount, 0));
}

bool GlobalSettingData::IsAdsDayRevive(int usedToday) const {
  constexpr int unlimited = -1;
  int limit = battle_revive_ads_day_limit();
  if (limit == unlimited) return true;
  if (limit == 0) return false;
  return usedToday < limit;
}
