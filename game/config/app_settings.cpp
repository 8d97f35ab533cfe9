#include "game/config/app_settings.h"

#include "game/battle/bots_setting_data.h"
#include "game/board/location_setting_data.h"
#include "game/clans/clan_fort_setting_data.h"
#include "game/config/pack_settings.h"
#include "game/config/save_setting_data.h"
#include "game/config/static_hash_setting_data.h"
#include "game/core/save_indicator_setting_data.h"
#include "game/events/hunt_setting_data.h"
#include "game/hero/artifacts_setting_data.h"
#include "game/hero/banners_setting_data.h"
#include "game/hero/gloves_setting_data.h"
#include "game/hero/perks_limit_setting_data.h"
#include "game/hero/talents_setting_data.h"
#include "game/map/map_setting_data.h"
#include "game/map/save_map_setting_data.h"
#include "game/progress/achievements_setting_data.h"
#include "game/progress/battlepass_setting_data.h"
#include "game/progress/guide_setting_data.h"
#include "game/progress/quests_setting_data.h"
#include "game/pvp/leagues_setting_data.h"
#include "game/pvp/save_duel_activity_data.h"
#include "game/shop/chests_setting_data.h"
#include "game/shop/offer_trigger_setting_data.h"
#include "game/shop/save_offer_setting_data.h"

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
List<Ptr<ISettingData>> doorsOf() {
  return {Ptr<ISettingData>(make<T>())...};
}

List<Ptr<ISettingData>> configurationFiles() {
  return doorsOf<GlobalSettingData, BotsSettingData, TalentsSettingData, AchievementsSettingData, QuestsSettingData, MapSettingData,
                 ChestsSettingData, OfferTriggerSettingData, GuideSettingData, LocationSettingData, GlovesSettingData, LeaguesSettingData,
                 ClanFortSettingData, ArtifactsSettingData, BannersSettingData, PerksLimitSettingData, BattlepassSettingData>();
}

// Offers `again` to whoever shows the progress. The progress holds the offer, so the offer doesn't hold the progress.
void failStep(const Ptr<DownloadProgress>& progress, std::function<void(Ptr<DownloadProgress>)> again) {
  progress->clickRetry.set([weak = std::weak_ptr(progress), again] {
    if (auto progress = weak.lock()) again(progress);
  });
  progress->Error();
}
}  // namespace

void AppSettings::LoadSaves() {
  for (const auto& save : doorsOf<SaveSettingData, SaveDuelActivityData, SaveAchievementSettingData, SaveQuestsSettingData, SaveMapSettingData,
                                  SaveOfferSettingData, SaveIndicatorSettingData>())
    save->LoadFromFile();
}

Task<> AppSettings::Initialization(Ptr<DownloadProgress> progress) {
  ConnectPackToSettings();
  LoadSaves();
  Command hashes, settings;
  run(GetHashFile(progress, hashes));
  co_await hashes;
  run(GetSettingsFile(progress, settings, false));
  co_await settings;
}

Task<> AppSettings::GetHashFile(Ptr<DownloadProgress> progress, Command complete) {
  if (co_await HashData()->Initialization(progress)) complete.execute();
  else failStep(progress, [complete](auto progress) { run(GetHashFile(progress, complete)); });
}

// A file that the server's table lacks can only come with a new table, so a repetition fetches that first.
Task<> AppSettings::GetSettingsFile(Ptr<DownloadProgress> progress, Command complete, bool isRetry) {
  bool hasHashes = !isRetry || co_await HashData()->Initialization(progress);
  if (hasHashes && co_await DownloadSettings()) complete.execute();
  else failStep(progress, [complete](auto progress) { run(GetSettingsFile(progress, complete, true)); });
}

Task<bool> AppSettings::DownloadSettings() {
  auto files = configurationFiles();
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
