// Functions of GlobalSettingData for values that are saved on the device. One of these values counts battles, to
// decide when an advertisement opens by itself.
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

// In spite of its name, this value tells whether the player has accepted the privacy policy.
bool GlobalSettingData::ShownPrivacyPolicy() const { return Stored().getInt("PrivacyPolicy") != 0; }
void GlobalSettingData::ShownPrivacyPolicy(bool accepted) { Stored().setInt("PrivacyPolicy", accepted); }

// Returns how many battles there were since the last advertisement that opened by itself. A new player starts
// with the highest count, so that the first battle is followed by an advertisement.
int GlobalSettingData::PlayBattleCount() const { return Stored().getInt("PlayBattleCount", autoads_end_repeat()); }
void GlobalSettingData::PlayBattleCount(int count) { Stored().setInt("PlayBattleCount", count); }

// Counts a battle. After every few battles, the count starts again at 0, which means that an advertisement opens now.
void GlobalSettingData::EndBattle(int level) {
  bool canAdsOpenByThemselves = IsAutoads(level);
  if (!canAdsOpenByThemselves) return;

  int count = PlayBattleCount() + 1;
  bool isAdDue = count >= autoads_end_repeat();
  PlayBattleCount(isAdDue ? 0 : count);
}

// Called when the player has watched an advertisement that he has opened himself. In spite of the name, this function
// shows nothing: it lowers the count of battles, so that the next advertisement opens by itself some battles later.
void GlobalSettingData::ShowAds(int level) {
  bool canAdsOpenByThemselves = IsAutoads(level);
  if (!canAdsOpenByThemselves) return;

  // When the count reaches the limit, it starts again at 0, so it usually stays below the limit. Only a new player
  // begins at the limit itself. So first lower his count to the highest usual one.
  int count = PlayBattleCount();
  bool isNewPlayer = count == autoads_end_repeat();
  if (isNewPlayer) --count;

  // Even if this is 0, no advertisement opens now: HasAutoads() is only asked after EndBattle() has counted on.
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
