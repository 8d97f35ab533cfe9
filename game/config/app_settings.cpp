#include "game/config/app_settings.h"

#include "game/config/files/achievements_setting_data.h"
#include "game/config/files/artifacts_setting_data.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/files/battlepass_setting_data.h"
#include "game/config/files/bots_setting_data.h"
#include "game/config/files/chests_setting_data.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/files/guide_setting_data.h"
#include "game/config/files/hunt_setting_data.h"
#include "game/config/files/leagues_setting_data.h"
#include "game/config/files/location_setting_data.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/files/offer_trigger_setting_data.h"
#include "game/config/files/perks_limit_setting_data.h"
#include "game/config/files/quests_setting_data.h"
#include "game/config/files/talents_setting_data.h"
#include "game/config/saves/save_duel_activity_data.h"
#include "game/config/saves/save_indicator_setting_data.h"
#include "game/config/saves/save_map_setting_data.h"
#include "game/config/saves/save_offer_setting_data.h"
#include "game/config/saves/save_setting_data.h"
#include "game/config/static_hash_setting_data.h"

#define ACCESSOR(name, T) \
  const Ptr<T>& AppSettings::name() { return T::Instance(); }
ACCESSOR(Bots, BotsSettingData)
ACCESSOR(Talents, TalentsSettingData)
ACCESSOR(Achievements, AchievementsSettingData)
ACCESSOR(Quests, QuestsSettingData)
ACCESSOR(Map, MapSettingData)
ACCESSOR(Chests, ChestsSettingData)
ACCESSOR(Offers, OfferTriggerSettingData)
ACCESSOR(Guide, GuideSettingData)
ACCESSOR(Location, LocationSettingData)
ACCESSOR(Gloves, GlovesSettingData)
ACCESSOR(Leagues, LeaguesSettingData)
ACCESSOR(Forts, ClanFortSettingData)
ACCESSOR(Artifacts, ArtifactsSettingData)
ACCESSOR(Banners, BannersSettingData)
ACCESSOR(PerksLimit, PerksLimitSettingData)
ACCESSOR(Battlepass, BattlepassSettingData)
ACCESSOR(Events, HuntSettingData)
ACCESSOR(SettingsSave, SaveSettingData)
ACCESSOR(DuelSave, SaveDuelActivityData)
ACCESSOR(AchievementSave, SaveAchievementSettingData)
ACCESSOR(QuestSave, SaveQuestsSettingData)
ACCESSOR(MapSave, SaveMapSettingData)
ACCESSOR(OfferSave, SaveOfferSettingData)
ACCESSOR(IndicatorSave, SaveIndicatorSettingData)
ACCESSOR(HashData, StaticHashSettingData)
#undef ACCESSOR

namespace {
template <class... T>
List<Ptr<ISettingData>> MakeAll() {
  return {Ptr<ISettingData>(make<T>())...};
}

List<Ptr<ISettingData>> ConfigurationFiles() {
  return MakeAll<GlobalSettingData, BotsSettingData, TalentsSettingData, AchievementsSettingData, QuestsSettingData,
                 MapSettingData, ChestsSettingData, OfferTriggerSettingData, GuideSettingData, LocationSettingData,
                 GlovesSettingData, LeaguesSettingData, ClanFortSettingData, ArtifactsSettingData, BannersSettingData,
                 PerksLimitSettingData, BattlepassSettingData>();
}

List<Ptr<ISettingData>> LocalSaves() {
  return MakeAll<SaveSettingData, SaveDuelActivityData, SaveAchievementSettingData, SaveQuestsSettingData,
                 SaveMapSettingData, SaveOfferSettingData, SaveIndicatorSettingData>();
}

// Loads a configuration file. Downloads it first if it has changed on the server.
Task<bool> LoadFile(const Ptr<ISettingData>& file) {
  return AppSettings::HashData()->UploadSetting(file);  // "upload" means a download here
}

// Reports that a download has failed, and lets the loading screen call `retry` half a minute later. In spite of the
// name `clickRetry`, the player needn't click.
void RetryLater(const Ptr<DownloadProgress>& progress, std::function<void(Ptr<DownloadProgress>)> retry) {
  // `progress` stores this callback. With a weak pointer, the callback doesn't keep `progress` alive for ever.
  progress->clickRetry.set([weakProgress = std::weak_ptr(progress), retry] {
    if (auto progress = weakProgress.lock()) retry(progress);
  });
  progress->Error();
}
}  // namespace

void AppSettings::LoadSaves() {
  for (const auto& save : LocalSaves()) save->LoadFromFile();
}

Task<> AppSettings::Initialization(Ptr<DownloadProgress> progress) {
  LoadSaves();

  // The game needs the list of languages before the current global settings have been downloaded. So read the
  // file from the last start.
  make<GlobalSettingData>()->LoadFromFile();

  progress->AddWait(static_cast<int>(ConfigurationFiles().size()));

  // Load the table of hashes first, because it tells which configuration files have changed.
  Command hashesLoaded;
  run(GetHashFile(progress, hashesLoaded));
  co_await hashesLoaded;

  Command settingsLoaded;
  run(GetSettingsFile(progress, settingsLoaded, /*isRetry=*/false));
  co_await settingsLoaded;
}

// Downloads the table of hashes and then runs `complete`. After a failure, tries again.
Task<> AppSettings::GetHashFile(Ptr<DownloadProgress> progress, Command complete) {
  bool hasHashes = co_await HashData()->Initialization(progress);
  if (hasHashes) {
    complete.execute();
    co_return;
  }

  RetryLater(progress, [complete](auto progress) { run(GetHashFile(progress, complete)); });
}

// Downloads the configuration files and then runs `complete`. After a failure, tries again.
Task<> AppSettings::GetSettingsFile(Ptr<DownloadProgress> progress, Command complete, bool isRetry) {
  // The first attempt may have failed because a file was missing in the server's table of hashes. So a retry
  // downloads the table again.
  bool hasHashes = true;
  if (isRetry) hasHashes = co_await HashData()->Initialization(progress);

  bool isComplete = false;
  if (hasHashes) isComplete = co_await DownloadSettings();

  if (isComplete) {
    complete.execute();
    co_return;
  }

  RetryLater(progress, [complete](auto progress) { run(GetSettingsFile(progress, complete, /*isRetry=*/true)); });
}

// Downloads all configuration files at the same time. Returns false if one of them fails.
Task<bool> AppSettings::DownloadSettings() {
  auto files = ConfigurationFiles();
  List<Task<bool>> runningDownloads;
  for (const auto& file : files) runningDownloads.push_back(LoadFile(file));

  bool isComplete = true;
  for (auto& download : runningDownloads) {
    bool isLoaded = co_await download;
    if (!isLoaded) isComplete = false;
  }
  co_return isComplete;
}

Task<bool> AppSettings::DownloadEvent(Text key) {
  auto events = Events();
  events->SetLoadKey(key);
  co_return co_await LoadFile(events);
}
