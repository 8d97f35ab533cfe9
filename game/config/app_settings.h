// Gives access to every configuration file and every local save, and loads them when the game starts:
//
//   co_await AppSettings::Initialization(progress);
//   int openLevel = AppSettings::Global()->arena_open_level;
//
// To use a record, include its header. Only the global settings come with this one, because most screens need them.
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
  static const Ptr<HuntSettingData>& Events();  // the current event's file; empty until DownloadEvent has finished

  // Local saves.
  static const Ptr<SaveSettingData>& SettingsSave();
  static const Ptr<SaveDuelActivityData>& DuelSave();
  static const Ptr<SaveAchievementSettingData>& AchievementSave();
  static const Ptr<SaveQuestsSettingData>& QuestSave();
  static const Ptr<SaveMapSettingData>& MapSave();
  static const Ptr<SaveOfferSettingData>& OfferSave();
  static const Ptr<SaveIndicatorSettingData>& IndicatorSave();

  // Reads the saves and downloads each configuration file that has changed. If a download fails, it is
  // repeated, so the task ends only when every file is loaded.
  static Task<> Initialization(Ptr<DownloadProgress> progress);
  // Downloads the configuration file of an event, "hunt" or "moon", if it has changed, and loads it.
  static Task<bool> DownloadEvent(Text key);
  // Tells which configuration files are up to date on this device.
  static const Ptr<StaticHashSettingData>& HashData();

 private:
  static void LoadSaves();
  static Task<bool> DownloadSettings();

  // The two steps of Initialization. Each executes `complete` when it succeeds. If it fails, it reports the error
  // to `progress`, and runs again when `clickRetry` is called.
  static Task<> GetHashFile(Ptr<DownloadProgress> progress, Command complete);
  static Task<> GetSettingsFile(Ptr<DownloadProgress> progress, Command complete, bool isRetry);
};
