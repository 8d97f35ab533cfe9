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
// with the highest count, so that an advertisement follows his first battle.
int GlobalSettingData::PlayBattleCount() const { return Stored().getInt("PlayBattleCount", autoads_end_repeat()); }
void GlobalSettingData::PlayBattleCount(int count) { Stored().setInt("PlayBattleCount", count); }

// Counts a battle. After every few battles, sets the count to 0, which tells the battle to show an advertisement.
void GlobalSettingData::EndBattle(int level) {
  bool canAdsOpenByThemselves = IsAutoads(level);
  if (!canAdsOpenByThemselves) return;

  int battlesSinceAd = PlayBattleCount() + 1;
  bool isAdDue = battlesSinceAd >= autoads_end_repeat();
  PlayBattleCount(isAdDue ? 0 : battlesSinceAd);
}

// Delays the next advertisement that opens by itself, because the player has just watched one that he has opened
// himself. In spite of its name, this function shows nothing.
void GlobalSettingData::ShowAds(int level) {
  bool canAdsOpenByThemselves = IsAutoads(level);
  if (!canAdsOpenByThemselves) return;

  // The next advertisement opens after the battle that raises this count to autoads_end_repeat(), for example to 5.
  // The count then begins at 0 again, so it is at most 4 between two battles. Only a new player has a count of 5,
  // because nothing is stored yet. His next advertisement opens after one battle, as with a count of 4.
  int battlesSinceAd = PlayBattleCount();
  bool isNewPlayer = battlesSinceAd == autoads_end_repeat();
  if (isNewPlayer) --battlesSinceAd;

  // With a lower count, it takes more battles until the next advertisement.
  int delayInBattles = battle_interstitial_reduction();
  PlayBattleCount(std::max(battlesSinceAd - delayInBattles, 0));
}

// Returns whether the player can watch another advertisement today to go on after a defeat.
bool GlobalSettingData::IsAdsDayRevive(int usedToday) const {
  constexpr int unlimited = -1;
  int limit = battle_revive_ads_day_limit();
  if (limit == unlimited) return true;
  if (limit == 0) return false;
  return usedToday < limit;
}
