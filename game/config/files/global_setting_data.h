// The configuration file "global" with prices, limits and other settings for the whole game. Example:
//
//   bool isOpen = level >= AppSettings::Global()->shop_open_level;
//
// The file has so many settings that they are split into four structs, each of which inherits from the
// previous one: GlobalBattleSetting, GlobalShopSetting, GlobalEventSetting, and GlobalSettingData with the
// general settings.
#pragma once
#include "game/config/files/global_event_setting.h"
#include "game/config/setting_data.h"

struct GlobalSettingData : SettingData<GlobalSettingData>, GlobalEventSetting {
  RECORD(GlobalSettingData, GlobalEventSetting);

  // Returns the oldest version of the game that can still be played on this platform: "1.4.0".
  const Text& GetAppVersion() const;
  // Convert the key of a language ("EN") to the name of its files ("English"), and back. Return "" if the game
  // doesn't have the language.
  Text GetLanguageLocale(std::string_view key) const;
  Text GetLanguageKey(std::string_view language) const;
  Text GetFigureKeyword(FigureType figure) const { return nameOf(figure); }

  // Advertisements that open by themselves, after every few battles. Call EndBattle after each battle, and then
  // show an advertisement if HasAutoads returns true. When the player has watched another advertisement to get an
  // award, call ShowAds, so that the next one comes later.
  //
  // IsAutoads returns whether players of this level get such advertisements at all. HasAutoads returns
  // whether one is due now.
  bool IsAutoads(int level) const { return autoads_open_level() != 0 && level >= autoads_open_level(); }
  bool HasAutoads(int level) const { return IsAutoads(level) && PlayBattleCount() == 0; }
  // Returns whether an advertisement opens in the middle of a battle. `indexPlay` is the number of the battle.
  bool HasAutoadsMiddle(int indexPlay) const {
    return autoads_middle_repeat() != 0 && indexPlay % autoads_middle_repeat() == 0;
  }
  void EndBattle(int level);
  void ShowAds(int level);
  // Returns whether the player can watch another advertisement today to continue a battle after a defeat.
  bool IsAdsDayRevive(int usedToday) const;

  // Values that are saved on the device. For each value, the function without a parameter reads it, and the one
  // with a parameter writes it.
  static int StartGameCount();            // how often the main screen was reached
  static void StartGameCount(int count);
  static bool IsFirstLaunch() { return StartGameCount() == 0; }
  bool OpenedGloves() const;              // the player has looked at the gloves since they were marked as new
  void OpenedGloves(bool opened);
  bool ShownPrivacyPolicy() const;        // the player has agreed to the use of personal data
  void ShownPrivacyPolicy(bool accepted);
  int PlayBattleCount() const;            // battles since the last advertisement that opened by itself
  void PlayBattleCount(int count);

  // The settings in the file.
  FIELD(maintenance, bool) = false;             // the game is closed; players only see a message
  FIELD(app_versions, AppVersions);
  FIELD(game_languages, List<Ptr<GameLanguage>>);
  FIELD(privacy_policy_url, Text);
  FIELD(terms_url, Text);
  FIELD(discord_link, Text);
  FIELD(app_rate_level, int) = 0;               // the level at which the player is asked to rate the game
  FIELD(server_announces_open_level, int) = 0;  // the level from which the player sees news of other players
  FIELD(server_announces_interval, int) = 0;    // minutes between two news
  FIELD(server_announce_show_speed, int) = 0;   // seconds for which each is shown
  FIELD(notifications_topics_list, List<Ptr<NotificationTopic>>);

  // The file can also contain these settings, but neither the client nor the server uses them
  FIELD(addressables_url_dev, Text);
  FIELD(addressables_url_real, Text);
  FIELD(social_deeplink_award, Text);
  FIELD(off_stats_exclude_ids, List<Text>);

  // Advertisements. These values differ between platforms. So don't read the fields, but use the functions with
  // the same names without `android_`.
  FIELD(android_autoads_open_level, int) = 0;             // the level from which they open by themselves; 0 = never
  FIELD(android_autoads_middle_repeat, int) = 0;          // how often one opens in the middle of a battle
  FIELD(android_autoads_end_repeat, int) = 0;             // one opens after so many battles
  FIELD(android_battle_interstitial_reduction, int) = 0;  // by how many battles ShowAds delays the next one
  FIELD(android_shop_advert_chest_day_limit, int) = 0;    // chests for an advertisement each day
  FIELD(android_workshop_box_ads_limit, int) = 0;         // workshop boxes for an advertisement each day
  FIELD(android_quests_ads_refresh_day_limit, int) = 0;   // changes of a quest for an advertisement each day
  FIELD(android_quests_ads_refresh_day_limit_arena, int) = 0;
  FIELD(android_damage_ads_upgrade_day_limit, int) = 0;   // upgrades for an advertisement each day
  FIELD(android_health_ads_upgrade_day_limit, int) = 0;
  FIELD(android_battle_ads_win_coins_prcnt, int) = 0;     // for an advertisement after a win, in per cent
  FIELD(android_battle_revive_ads_day_limit, int) = 0;    // for going on after a defeat; -1 = no limit

  // Energy. The player needs it for battles
  FIELD(android_energy_state, bool) = false;     // whether battles cost energy at all
  FIELD(android_energy_seconds_const, int) = 0;  // seconds until the player regains a point
  FIELD(android_energy_buy_value, int) = 0;      // how many points the player buys at once
  FIELD(android_energy_ruby_price, int) = 0;     // the price of these points in rubies
  FIELD(android_energy_ads_day_limit, int) = 0;  // purchases for an advertisement each day
  FIELD(android_energy_price_arr, EnergyPrice);

  // Settings that only the server uses
  FIELD(android_battle_ads_win_coins_day_limit, int) = 0;  // how often an advertisement gives extra coins each day
  FIELD(android_energy_count, int) = 0;                    // points that a new player has
  FIELD(android_energy_limit, int) = 0;                    // the points up to which energy grows by itself

  // The file can also contain these settings, but neither the client nor the server uses them
  FIELD(android_hd_ads_upgrade_day_limit, int) = 0;
  FIELD(android_quests_ads_refresh_day_limit_hunt, int) = 0;
  FIELD(android_energy_premium_value, int) = 0;

  static constexpr int StartLeagueProgress = 6;      // players who reach this league begin the next season in it
  static constexpr int ClansDescrLimitLenght = 500;  // letters in a clan's description

  // In an A/B test, the name of the file whose values replace some of these settings: "ab_windy". Otherwise empty.
  Text OveradeFileName;
  Text FileName() const override { return OveradeFileName.empty() ? "global" : OveradeFileName; }
  void OnLoaded() override;

  // The settings for the current platform. At the moment, all platforms use the values of Android.
  int hd_ads_upgrade_day_limit() const { return android_hd_ads_upgrade_day_limit; }
  int autoads_open_level() const { return android_autoads_open_level; }
  int autoads_middle_repeat() const { return android_autoads_middle_repeat; }
  int autoads_end_repeat() const { return android_autoads_end_repeat; }
  int shop_advert_chest_day_limit() const { return android_shop_advert_chest_day_limit; }
  int workshop_box_ads_limit() const { return android_workshop_box_ads_limit; }
  int quests_ads_refresh_day_limit() const { return android_quests_ads_refresh_day_limit; }
  int quests_ads_refresh_day_limit_arena() const { return android_quests_ads_refresh_day_limit_arena; }
  int quests_ads_refresh_day_limit_hunt() const { return android_quests_ads_refresh_day_limit_hunt; }
  int damage_ads_upgrade_day_limit() const { return android_damage_ads_upgrade_day_limit; }
  int health_ads_upgrade_day_limit() const { return android_health_ads_upgrade_day_limit; }
  int battle_ads_win_coins_day_limit() const { return android_battle_ads_win_coins_day_limit; }
  int battle_ads_win_coins_prcnt() const { return android_battle_ads_win_coins_prcnt; }
  int battle_revive_ads_day_limit() const { return android_battle_revive_ads_day_limit; }
  int battle_interstitial_reduction() const { return android_battle_interstitial_reduction; }
  bool energy_state() const { return android_energy_state; }
  int energy_count() const { return android_energy_count; }
  int energy_limit() const { return android_energy_limit; }
  int energy_premium_value() const { return android_energy_premium_value; }
  int energy_seconds_const() const { return android_energy_seconds_const; }
  int energy_buy_value() const { return android_energy_buy_value; }
  int energy_ruby_price() const { return android_energy_ruby_price; }
  int energy_ads_day_limit() const { return android_energy_ads_day_limit; }
  const EnergyPrice& energy_price_arr() const { return android_energy_price_arr; }
  bool IsUsedEnergy() const { return energy_state(); }
};
extern template const Ptr<GlobalSettingData>& SettingData<GlobalSettingData>::Instance();
