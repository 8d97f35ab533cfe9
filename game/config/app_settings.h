// The way to every configuration file and every local save, and their synchronisation at start-up. Whoever uses a
// record includes its header; the global settings, which everybody uses, come with this one.
#pragma once
#include "game/config/download_progress.h"
#include "game/config/files/global_setting_data.h"

struct AchievementsSettingData;
struct ArtifactsSettingData;
struct BannersSettingData;
struct BattlepassSettingData;
struct BotsSettingData;
struct ChestsSettingData;
struct ClanFortSettingData;
struct GlovesSettingData;
struct GuideSettingData;
struct HuntSettingData;
struct LeaguesSettingData;
struct LocationSettingData;
struct MapSettingData;
struct OfferTriggerSettingData;
struct PerksLimitSettingData;
struct QuestsSettingData;
struct SaveAchievementSettingData;
struct SaveDuelActivityData;
struct SaveIndicatorSettingData;
struct SaveMapSettingData;
struct SaveOfferSettingData;
struct SaveQuestsSettingData;
struct SaveSettingData;
struct StaticHashSettingData;
struct TalentsSettingData;

class AppSettings {
 public:
  // Configuration files.
  static const Ptr<GlobalSettingData>& Global() { return GlobalSettingData::Instance(); }
  static const Ptr<BotsSettingData>& Bots();
  static const Ptr<TalentsSettingData>& Talents();
  static const Ptr<AchievementsSettingData>& Achievements();
  static const Ptr<QuestsSettingData>& Quests();
  static const Ptr<MapSettingData>& Map();
  static const Ptr<ChestsSettingData>& Chests();
  static const Ptr<OfferTriggerSettingData>& Offers();
  static const Ptr<GuideSettingData>& Guide();
  static const Ptr<LocationSettingData>& Location();
  static const Ptr<GlovesSettingData>& Gloves();
  static const Ptr<LeaguesSettingData>& Leagues();
  static const Ptr<ClanFortSettingData>& Forts();
  static const Ptr<ArtifactsSettingData>& Artifacts();
  static const Ptr<BannersSettingData>& Banners();
  static const Ptr<PerksLimitSettingData>& PerksLimit();
  static const Ptr<BattlepassSettingData>& Battlepass();
  static const Ptr<HuntSettingData>& Events();             // of the current event, once DownloadEvent has fetched it

  // Local saves.
  static const Ptr<SaveSettingData>& SettingsSave();
  static const Ptr<SaveDuelActivityData>& DuelSave();
  static const Ptr<SaveAchievementSettingData>& AchievementSave();
  static const Ptr<SaveQuestsSettingData>& QuestSave();
  static const Ptr<SaveMapSettingData>& MapSave();
  static const Ptr<SaveOfferSettingData>& OfferSave();
  static const Ptr<SaveIndicatorSettingData>& IndicatorSave();

  // Reads the saves and puts every configuration file in place; ends only when that has succeeded.
  static Task<> Initialization(Ptr<DownloadProgress> progress);
  // Fetches the file of an event, "hunt" or "moon".
  static Task<bool> DownloadEvent(Text key);
  static const Ptr<StaticHashSettingData>& HashData();

 private:
  static void LoadSaves();
  static Task<bool> DownloadSettings();
  // The steps of Initialization: each says how to try it again when it fails, and executes `complete` once it succeeds.
  static Task<> GetHashFile(Ptr<DownloadProgress> progress, Command complete);
  static Task<> GetSettingsFile(Ptr<DownloadProgress> progress, Command complete, bool isRetry);
};
