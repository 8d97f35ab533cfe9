// The configuration file "global": the game's balance and switches, read by nearly every screen as
// AppSettings::Global(). Its keys stand in four groups: battle and hero, shop and map, competition and events, and the
// general ones here.
#pragma once
#include "game/config/files/global_event_setting.h"
#include "game/config/setting_data.h"

struct GlobalSettingData : SettingData<GlobalSettingData>, GlobalEventSetting {
  RECORD(GlobalSettingData, GlobalEventSetting);
  // General
  FIELD(maintenance, bool) = false;
  FIELD(app_versions, AppVersions);
  FIELD(game_languages, List<Ptr<GameLanguage>>);
  FIELD(privacy_policy_url, Text);
  FIELD(terms_url, Text);
  FIELD(discord_link, Text);
  FIELD(app_rate_level, int) = 0;
  FIELD(server_announces_open_level, int) = 0;
  FIELD(server_announces_interval, int) = 0;
  FIELD(server_announce_show_speed, int) = 0;
  FIELD(notifications_topics_list, List<Ptr<NotificationTopic>>);
  // Carried in the file, not used by the game:
  FIELD(addressables_url_dev, Text);
  FIELD(addressables_url_real, Text);
  FIELD(social_deeplink_award, Text);
  FIELD(off_stats_exclude_ids, List<Text>);

  // Advertisement and energy, by platform
  FIELD(android_autoads_open_level, int) = 0;
  FIELD(android_autoads_middle_repeat, int) = 0;
  FIELD(android_autoads_end_repeat, int) = 0;
  FIELD(android_shop_advert_chest_day_limit, int) = 0;
  FIELD(android_workshop_box_ads_limit, int) = 0;
  FIELD(android_quests_ads_refresh_day_limit, int) = 0;
  FIELD(android_quests_ads_refresh_day_limit_arena, int) = 0;
  FIELD(android_damage_ads_upgrade_day_limit, int) = 0;
  FIELD(android_health_ads_upgrade_day_limit, int) = 0;
  FIELD(android_battle_ads_win_coins_prcnt, int) = 0;
  FIELD(android_battle_revive_ads_day_limit, int) = 0;
  FIELD(android_battle_interstitial_reduction, int) = 0;
  FIELD(android_energy_state, bool) = false;
  FIELD(android_energy_seconds_const, int) = 0;
  FIELD(android_energy_buy_value, int) = 0;
  FIELD(android_energy_ruby_price, int) = 0;
  FIELD(android_energy_ads_day_limit, int) = 0;
  FIELD(android_energy_price_arr, EnergyPrice);
  // Carried in the file, not used by the game:
  FIELD(android_hd_ads_upgrade_day_limit, int) = 0;
  FIELD(android_quests_ads_refresh_day_limit_hunt, int) = 0;
  FIELD(android_battle_ads_win_coins_day_limit, int) = 0;
  FIELD(android_energy_count, int) = 0;
  FIELD(android_energy_limit, int) = 0;
  FIELD(android_energy_premium_value, int) = 0;

  static constexpr int StartLeagueProgress = 6;            // where a new arena player starts
  static constexpr int ClansDescrLimitLenght = 500;        // letters

  Text OveradeFileName;  // while set, the variant file that is merged over this one
  Text FileName() const override { return OveradeFileName.empty() ? "global" : OveradeFileName; }
  void OnLoaded() override;

  // The keys of the running platform.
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

  // The oldest version that may still play; "" when every version may.
  const Text& GetAppVersion() const;
  // "" when there is no such language.
  Text GetLanguageLocale(std::string_view key) const;
  Text GetLanguageKey(std::string_view language) const;
  Text GetFigureKeyword(FigureType figure) const { return nameOf(figure); }

  // Pacing of the advertisements that come by themselves: every so many battles one is due, and watching one for an
  // award puts the next off.
  bool IsAutoads(int level) const { return autoads_open_level() != 0 && level >= autoads_open_level(); }
  bool HasAutoads(int level) const { return IsAutoads(level) && PlayBattleCount() == 0; }
  bool HasAutoadsMiddle(int indexPlay) const {
    return autoads_middle_repeat() != 0 && indexPlay % autoads_middle_repeat() == 0;
  }
  void EndBattle(int level);
  void ShowAds(int level);
  bool IsAdsDayRevive(int usedToday) const;

  // Remembered on the device beside the file.
  static int StartGameCount();  // how often the game scene was reached
  static void StartGameCount(int count);
  static bool IsFirstLaunch() { return StartGameCount() == 0; }
  bool OpenedGloves() const;  // the gloves were looked at while their dot was lit
  void OpenedGloves(bool opened);
  bool ShownPrivacyPolicy() const;  // the answer to the consent question
  void ShownPrivacyPolicy(bool accepted);
  int PlayBattleCount() const;
  void PlayBattleCount(int count);
};
extern template const Ptr<GlobalSettingData>& SettingData<GlobalSettingData>::Instance();
