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

// Offers `again` to whoever shows the progress. The progress holds the offer, so the offer doesn't hold the progress.
void FailStep(const Ptr<DownloadProgress>& progress, std::function<void(Ptr<DownloadProgress>)> again) {
  progress->clickRetry.set([weak = std::weak_ptr(progress), again] {
    if (auto progress = weak.lock()) again(progress);
  });
  progress->Error();
}
}  // namespace

void AppSettings::LoadSaves() {
  for (const auto& save :
       MakeAll<SaveSettingData, SaveDuelActivityData, SaveAchievementSettingData, SaveQuestsSettingData,
               SaveMapSettingData, SaveOfferSettingData, SaveIndicatorSettingData>())
    save->LoadFromFile();
}

Task<> AppSettings::Initialization(Ptr<DownloadProgress> progress) {
  LoadSaves();
  make<GlobalSettingData>()->LoadFromFile();  // as it was last time: until the newest is here, it names the languages
  progress->AddWait(static_cast<int>(ConfigurationFiles().size()));
  Command hashes, settings;
  run(GetHashFile(progress, hashes));
  co_await hashes;
  run(GetSettingsFile(progress, settings, false));
  co_await settings;
}

Task<> AppSettings::GetHashFile(Ptr<DownloadProgress> progress, Command complete) {
  if (co_await HashData()->Initialization(progress)) complete.execute();
  else FailStep(progress, [complete](auto progress) { run(GetHashFile(progress, complete)); });
}

// A file that the server's table lacks can only come with a new table, so a repetition fetches that first.
Task<> AppSettings::GetSettingsFile(Ptr<DownloadProgress> progress, Command complete, bool isRetry) {
  bool hasHashes = !isRetry || co_await HashData()->Initialization(progress);
  if (hasHashes && co_await DownloadSettings()) complete.execute();
  else FailStep(progress, [complete](auto progress) { run(GetSettingsFile(progress, complete, true)); });
}

Task<bool> AppSettings::DownloadSettings() {
  auto files = ConfigurationFiles();
  List<Task<bool>> uploads;
  for (const auto& file : files) uploads.push_back(HashData()->UploadSetting(file));
  bool isComplete = true;
  for (auto& upload : uploads) isComplete &= co_await upload;
  co_return isComplete;
}

Task<bool> AppSettings::DownloadEvent(Text key) {
  auto events = Events();
  events->SetLoadKey(key);
  co_return co_await HashData()->UploadSetting(events);
}
