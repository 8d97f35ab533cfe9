#include "game/events/game_event_controller.h"

#include "game/config/app_settings.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/files/hunt_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/core/content/info_cache.h"
#include "game/core/content/load_path.h"
#include "game/core/string_extensions.h"
#include "game/events/event_info.h"
#include "game/events/hunt/hunt_controller.h"
#include "game/events/moon/moon_controller.h"
#include "game/events/spin/spin_controller.h"
#include "game/hero/banners/banner_info.h"
#include "game/hero/gloves/glove_info.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_server_data.h"
#include "game/shell/main_controller.h"
#include "game/ui/resources/resource_bar.h"
#include "game/ui/slots/slot_hooks.h"

namespace {
constexpr const char* noFile = "no_json";  // Config() for events without a file
constexpr int unreachable = INT32_MAX;     // the level and the price of what an event doesn't have
constexpr int defaultTopsLimit = 50;

// The look of the current event, and which event it belongs to.
struct Loaded : EventAsset {
  Text key;
  GameEventType type = GameEventType::none;
};
Loaded& Current() { return singletons::only<Loaded>(); }
const GlobalSettingData& Global() { return *AppSettings::Global(); }

template <class T>
T ByKind(const T& hunt, const std::type_identity_t<T>& eventmap, const std::type_identity_t<T>& other = {}) {
  switch (GameEventController::EventType()) {
    case GameEventType::hunt: return hunt;
    case GameEventType::eventmap: return eventmap;
    default: return other;
  }
}
bool IsSpinEvent() { return GameEventController::EventType() == GameEventType::spin; }

// Shows the event's tickets in the shop's resource bar. The counter may still have the icon of the event before.
void AddTicketsCounter() {
  constexpr auto tickets = ResourceType::event_tickets;
  auto icon = Current().Info()->GetSpriteByResource(tickets);
  if (!icon) return;  // the event has no tickets

  ResourceBar::AddResourceToShop(tickets);
  if (ResourceBar::HasPad(tickets)) ResourceBar::GetResourcePad(tickets)->Init(tickets);
}

// Other folders show things of the event, but don't know this class. They ask these functions.
void SetHooks() {
  Current().LoadedAction.set(AddTicketsCounter);
  IndicatorController::IsAvailable.Events = [] { return GameEventController::IsAvailable; };
  slotHooks.EventResourceName = [](AwardType type) { return GameEventController::GetResourceName(nameOf(type)); };

  GameSlot::EventSlot = [](AwardType type) {
    const auto& info = Current().Info();
    return info ? info->GetSlotByAward(type) : Template();
  };
  IconSetting::EventIcon = [](ResourceType type) {
    const auto& info = Current().Info();
    return info ? info->GetSpriteByResource(type) : Sprite();
  };
  IconSetting::EventScreenIcon = [](ResourceType type) {
    const auto& info = Current().Info();
    return info ? info->GetScreenByResource(type) : Sprite();
  };
}

// Loads the event's file. IsComplete tells afterwards whether this has worked.
Task<> LoadFile(Text name, Text key) {
  if (name == noFile) {
    AppSettings::Events()->IsComplete = true;
    co_return;
  }

  co_await AppSettings::DownloadEvent(name);
  if (AppSettings::Events()->IsComplete) AppSettings::Events()->InitCurrentEventmapData(key);
}
}  // namespace

Task<> GameEventController::Initialization(Ptr<MainPack> main) {
  SetHooks();

  auto event = main->current_event;
  bool isSameEvent = Key() == event->keyword && EventType() == event->EventType();
  if (!isSameEvent) ClearData();
  Current().key = event->keyword;
  Current().type = event->EventType();

  auto spinData = main->SpinData();
  if (!spinData) spinData = make<MainEventData>(MainEventData{.day_spins = 0});
  SpinData = make<SpinCurrentData>(spinData);

  IsAvailable = false;
  IsLockLevel = main->profile->level < OpenLevel();
  HasGameEvent = event->State() != EventState::none && !Key().empty();
  if (IsLockLevel || !HasGameEvent) co_return;

  if (!AppSettings::Events()->IsComplete) co_await LoadFile(Config(EventType()), Key());
  IsAvailable = AppSettings::Events()->IsComplete;
  Download();
}

void GameEventController::ClearData() {
  Current().Clear();
  Current().key.clear();
  Current().type = GameEventType::none;
  AppSettings::Events()->IsComplete = false;

  FrontBannerAction = nullptr;
  JoinEventAction = nullptr;
  SpinData = nullptr;
  IsFrontBanner = false;
  IsMainStarted = false;
  IsAvailable = false;
}

void GameEventController::Download() { run(GetInfoTask(Key(), /*cancellation=*/{}, /*handler=*/nullptr)); }

Task<Ptr<EventInfo>> GameEventController::GetInfoTask(Text key, Cancellation cancellation,
                                                      Ptr<AddressableHandler> handler) {
  if (!IsAvailable) return ready(EventInfo());
  return Current().GetInfoTask(LoadPath::GAME_EVENTS_DIR + key, cancellation, handler);
}

void GameEventController::AddTaskEventItems(List<Task<>>& tasks, const Cancellation& cancellation,
                                            const Ptr<AddressableHandler>& handler) {
  if (!AppSettings::Events()->IsComplete) return;
  auto& main = *MainServerData::Own();

  auto gloves = AppSettings::Gloves()->GetById(main.current_event->GlovesId());
  if (gloves) tasks.push_back(WithoutResult(GloveInfo::GetGlovesTask(gloves->keyword, cancellation, handler)));

  auto banner = main.EventBanner();
  bool isBannerMissing = banner && !BannerInfo::GetBanner(banner->id);
  if (isBannerMissing) tasks.push_back(WithoutResult(BannerInfo::GetInfoTask(banner->id, cancellation, handler)));
}

void GameEventController::Open(const std::function<void()>& closeAction) {
  auto resultClickBattle = [](bool result) { MainController::Instance().ResultClickBattleEvent(result); };

  switch (EventType()) {
    case GameEventType::hunt: run(HuntController::Instance().Init(resultClickBattle, EventInfo(), closeAction)); break;
    case GameEventType::eventmap:
      run(MoonController::Instance().Init(resultClickBattle, EventInfo(), closeAction));
      break;
    case GameEventType::spin: run(SpinController::Instance().Init(EventInfo(), closeAction)); break;
    default:
      if (closeAction) closeAction();
  }
}

const Text& GameEventController::Key() { return Current().key; }
GameEventType GameEventController::EventType() { return Current().type; }
const Ptr<EventInfo>& GameEventController::EventInfo() { return Current().Info(); }

Text GameEventController::Config(GameEventType type) {
  switch (type) {
    case GameEventType::hunt: return "hunt";
    case GameEventType::eventmap: return "moon";
    case GameEventType::spin: return noFile;
    default: return "";
  }
}

Text GameEventController::GetResourceName(const Text& type) {
  // All hunts use the same names for their resources. Other events have names of their own.
  bool isHunt = EventType() == GameEventType::hunt;
  return LocalizeKey::GetResourceEventName(type, isHunt ? nameOf(EventType()) : Key());
}
Text GameEventController::GetMapObjectName() {
  // All spin events have the same name on the map.
  return LocalizeKey::GetMapObjectName(IsSpinEvent() ? nameOf(EventType()) : Key());
}

int GameEventController::OpenLevel() {
  if (IsSpinEvent()) return Global().spin_open_level;
  return ByKind(Global().hunt_open_level, Global().moon_open_level, unreachable);
}
int GameEventController::ResetPrice() {
  return ByKind(Global().hunt_reset_price, Global().moon_reset_price, unreachable);
}
int GameEventController::FreeResetsADay() {
  return ByKind(Global().hunt_event_pass_reset_day_count, Global().moon_event_pass_reset_day_count);
}
ResourceType GameEventController::ResourceEvent() {
  return ByKind(ResourceType::hunt_tokens, ResourceType::event_tickets, ResourceType::none);
}
int GameEventController::ResourceEventBuyCount() {
  return ByKind(Global().hunt_tokens_buy_count, Global().moon_event_tickets_buy_count);
}
int GameEventController::ResourceEventBuyPrice() {
  return ByKind(Global().hunt_tokens_buy_price, Global().moon_event_tickets_buy_price);
}
int GameEventController::BoxOpenAdsCount() {
  return ByKind(Global().hunt_box_open_ads_count, Global().moon_box_open_ads_count);
}
int GameEventController::BoxAdsDayCount() {
  return ByKind(Global().hunt_box_ads_day_cnt, Global().moon_box_ads_day_cnt);
}
int GameEventController::BoxRefreshRubyPrice() {
  return ByKind(Global().hunt_box_refresh_ruby_price, Global().moon_box_refresh_ruby_price);
}
int GameEventController::BoxRubyPrice() {
  return ByKind(Global().hunt_box_open_ruby_price, Global().moon_box_open_ruby_price);
}
List<Text> GameEventController::BoxesLoot() { return ByKind(Global().hunt_boxes_loot, Global().moon_boxes_loot); }
int GameEventController::GlovesPartLimit(int lvl) {
  List<int> limits = ByKind(Global().hunt_gold_parts_limits, Global().moon_gloves_resource_limits);
  return ListExtensions::GetByIndex(limits, lvl);
}
int GameEventController::TopsLimit() {
  return ByKind(Global().hunt_tops_limit, Global().moon_tops_limit, defaultTopsLimit);
}
List<Ptr<EventTopsAwards>> GameEventController::TopsAwards() {
  if (IsSpinEvent()) return Global().spin_day_tops_awards;
  return ByKind(Global().hunt_day_tops_awards, Global().moon_day_tops_awards);
}
