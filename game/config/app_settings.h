// Gives access to every configuration file and every local save, and loads them when the game starts:
//
//   co_await AppSettings::Initialization(progress);
//   int openLevel = AppSettings::Global()->arena_open_level;
//   auto gloves = AppSettings::Gloves()->GetById(7);      // null if the file has no such entry
//
// To read a file's values, also include the header of its record, for example config/files/map_setting_data.h.
// The global settings don't need this, because this header includes them.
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

  // Loads everything: reads the local saves, and downloads each configuration file that has changed on the
  // server. Failed downloads are repeated. So the task only ends when all files are loaded.
  static Task<> Initialization(Ptr<DownloadProgress> progress);
  // Loads the configuration file of the current event. `key` is "hunt" or "moon". Downloads the file first if it
  // has changed on the server. Returns false if that fails.
  static Task<bool> DownloadEvent(Text key);
  // The hashes of the configuration files. They show which files have changed on the server since the last
  // download.
  static const Ptr<StaticHashSettingData>& HashData();

 private:
  static void LoadSaves();
  static Task<bool> DownloadSettings();

  // The two downloads of Initialization(): the table of hashes, and the configuration files. `complete` is
  // executed when the download has succeeded. If it fails, the loading screen, which watches `progress`, shows an
  // error and repeats the download half a minute later.
  static Task<> GetHashFile(Ptr<DownloadProgress> progress, Command complete);
  static Task<> GetSettingsFile(Ptr<DownloadProgress> progress, Command complete, bool isRetry);
};
