#include "game/services/analytics/stat_firebase.h"

#include "engine/core/language.h"
#include "engine/core/text.h"
#include "engine/device/device.h"
#include "game/config/saves/battle_stat_data.h"
#include "game/config/saves/save_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/const.h"
#include "game/ui/popups/popup_manager.h"

namespace {
// Returns the value of a field whose type is an integer of 4 or 8 bytes.
int64_t IntegerOf(const void* value, const Type& type) {
  if (type.size != sizeof(int32_t)) return *static_cast<const int64_t*>(value);
  if (type.isSigned) return *static_cast<const int32_t*>(value);
  return *static_cast<const uint32_t*>(value);
}

double RealOf(const void* value, const Type& type) {
  if (type.size == sizeof(float)) return *static_cast<const float*>(value);
  return *static_cast<const double*>(value);
}

AnalyticsParameter ParameterOf(const Field& field, const void* record) {
  const auto& type = field.type();
  const void* value = field.in(record);
  switch (type.kind) {
    case Type::whole: return {field.name, IntegerOf(value, type)};
    case Type::real: return {field.name, RealOf(value, type)};
    case Type::text: return {field.name, *static_cast<const Text*>(value)};
    default: return {field.name, Text()};
  }
}

// Logs an event like this: "shop_action{ACTION:buy, VALUE:40}". If a name occurs twice, only the first one is
// logged.
void EditorDebugLog(const Text& key, const List<AnalyticsParameter>& parameters) {
  Text pairs;
  List<Text> names;
  for (const auto& [name, value] : parameters) {
    if (names.has(name)) continue;
    names.push_back(name);

    Text valueText = std::visit([](const auto& content) { return fmt::format("{}", content); }, value);
    if (!pairs.empty()) pairs += ", ";
    pairs += upperCase(name) + ":" + valueText;
  }
  logInfo(key + "{" + pairs + "}");
}

// Sends an event to analytics. An event can have at most `mostParameters` values. With `addGlobal`, the places that
// `parameters` leaves free are filled with values of GlobalStat.
void Deliver(const Text& key, List<AnalyticsParameter> parameters, bool addGlobal) {
  const auto& global = StatFirebase::GlobalStat();
  if (addGlobal && global.IsInit()) {
    auto freePlaces = Analytics::mostParameters - parameters.size();
    auto common = FirebaseExtensions::GetParameters(global, freePlaces);
    parameters.insert(parameters.end(), common.begin(), common.end());
  }
  if (Const::is_dev) EditorDebugLog(key, parameters);
  Device::current().analytics.log(key, std::move(parameters));
}

// Reports that the player has got or spent coins or rubies, and on which screen. If he has spent them,
// `data.value` is negative. Changes without a category aren't reported.
void DeliverCurrency(const Text& key, const ResourceStatData& data) {
  if (data.category == CategoryType::none) return;

  auto popup = PopupManager::GetLastPopup();
  auto screen = popup ? lowered(popup->dynamicType().name) : Text();
  Deliver(key,
          {{"category", nameOf(data.category)},
           {"item_id", nameOf(data.reason)},  // analytics expects the reason under this name
           {"value", data.value},
           {"screen", screen}},
          /*addGlobal=*/true);
}
}  // namespace

List<AnalyticsParameter> FirebaseExtensions::GetParameters(const StatData& data, size_t limit) {
  List<AnalyticsParameter> parameters;
  eachField(data.dynamicType(), &data, [&](const Field& field, const void* record) {
    if (parameters.size() < limit) parameters.push_back(ParameterOf(field, record));
  });
  return parameters;
}

GlobalStatData& StatFirebase::GlobalStat() {
  static GlobalStatData parameters;
  return parameters;
}

// Sends the statistics of a battle during which the game was closed. A battle removes its statistics from the save
// file when it ends, so the file only contains those of an interrupted one. Analytics calls a whole battle a level,
// and the fight against one of its opponents a stage.
void StatFirebase::CheckSaveStats() {
  auto& save = *SaveSettingData::Instance();

  // The result of an interrupted battle is "game_closed". It can only be empty if the file is damaged.
  auto interruptedStage = save.sData;
  if (interruptedStage && !interruptedStage->result.empty()) {
    Instance().SendLogEvent("stage_finish", *interruptedStage);
    save.SaveFinishStageStats(nullptr);  // removes them from the file
  }

  auto interruptedLevel = save.lData;
  if (interruptedLevel && !interruptedLevel->result.empty()) {
    Instance().SendLogEvent("level_finish", *interruptedLevel);
    save.SaveFinishLevelStats(nullptr);
  }
}

template <class Hook>
void StatFirebase::Listen(Hook& hook, const char* key, bool addGlobal) {
  hook.add(this, [this, key, addGlobal](StatData& data) { SendLogEvent(key, data, addGlobal); });
}

// Sends the game's events to the analytics service. The text beside each event is the name under which it is
// sent.
void StatFirebase::AddListener() {
  using namespace EventController;
  Listen(VideoAdsAvailable, "video_ads_available");
  Listen(VideoAdsStarted, "video_ads_started");
  Listen(VideoAdsWatch, "video_ads_watch");
  Listen(RateUsAction, "rate_us");
  Listen(TalentResetAction, "talents_reset");
  Listen(InventoryAction, "inventory");
  Listen(TalentAction, "talents");
  Listen(AchievementAction, "achievements");
  Listen(MapAction, "map");
  Listen(LevelStartAction, "level_start");
  Listen(LevelFinishAction, "level_finish");
  Listen(StageStartAction, "stage_start");
  Listen(StageFinishAction, "stage_finish");
  Listen(OpenMenuAction, "open_tab");
  Listen(ResultWindowAction, "result_window");
  Listen(QuestAction, "quest");
  Listen(ShopAction, "shop_action");
  Listen(ClanAction, "clan_action");
  Listen(TopAction, "leaderboard_action");
  Listen(UpgradeHeroAction, "upgrade_stats");
  Listen(PvpChangeEnemyAction, "pvp_change_enemy");
  Listen(BattleCurrencyAction, "battle_currency");
  Listen(ChestAction, "chest_action");
  Listen(TechnicalAction, "technical", /*addGlobal=*/false);
  Listen(SettingAction, "settings");
  OfferAction.add(this, &StatFirebase::Offer);
  ResourceChangeAction.add(this, &StatFirebase::SoftCurrency);
  ResourceChangeAction.add(this, &StatFirebase::HardCurrency);
}

void StatFirebase::SendLogEvent(const Text& key, StatData& data, bool addGlobal) {
  if (key.empty()) return;
  data.CalculateFinish();
  GlobalStat().CalculateFinish();
  if (Const::IS_STAT) Deliver(key, FirebaseExtensions::GetParameters(data, Analytics::mostParameters), addGlobal);
}

void StatFirebase::Offer(OfferStatData& data) {
  Deliver("offer",
          {{"offer_action", data.action},
           {"offer_name", data.name},
           {"offer_id", int64_t{data.id}},
           {"offer_source", data.source},
           {"offer_content", data.content},
           {"offer_duration", data.duration},
           {"offer_currency", data.currency},
           {"offer_purchase_time", data.purchase_time},
           {"show_duration", data.show_duration}},
          /*addGlobal=*/true);
}

void StatFirebase::SoftCurrency(ResourceStatData& data) {
  if (data.resource == ResourceType::coins) DeliverCurrency("soft_currency", data);
}

void StatFirebase::HardCurrency(ResourceStatData& data) {
  if (data.resource == ResourceType::ruby) DeliverCurrency("hard_currency", data);
}
