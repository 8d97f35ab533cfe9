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
constexpr const char* noFile = "no_json";
constexpr int never = INT32_MAX;
constexpr int usualTopsLimit = 50;

// Which event the loaded file and look belong to.
struct Loaded : EventAsset {
  Text key;
  GameEventType type = GameEventType::none;
};
Loaded& Current() { return singletons::only<Loaded>(); }
const GlobalSettingData& Global() { return *AppSettings::Global(); }

template <class T>
T ByKind(const T& hunt, const std::type_identity_t<T>& eventmap, const std::type_identity_t<T>& other = {}) {
  auto type = GameEventController::EventType();
  return type == GameEventType::hunt ? hunt : type == GameEventType::eventmap ? eventmap : other;
}
bool IsSpinEvent() { return GameEventController::EventType() == GameEventType::spin; }

// The counter may be there from the last event, with that one's icon.
void AddTicketsCounter() {
  constexpr auto tickets = ResourceType::event_tickets;
  if (!Current().Info()->GetSpriteByResource(tickets)) return;
  ResourceBar::AddResourceToShop(tickets);
  if (ResourceBar::HasPad(tickets)) ResourceBar::GetResourcePad(tickets)->Init(tickets);
}

void SetHooks() {
  Current().LoadedAction.set(AddTicketsCounter);
  IndicatorController::IsAvailable.Events = [] { return GameEventController::IsAvailable; };
  slotHooks.EventResourceName = [](AwardType type) { return GameEventController::GetResourceName(nameOf(type)); };
  GameSlot::EventSlot = [](AwardType type) {
    return Current().Info() ? Current().Info()->GetSlotByAward(type) : Template();
  };
  IconSetting::EventIcon = [](ResourceType type) {
    return Current().Info() ? Current().Info()->GetSpriteByResource(type) : Sprite();
  };
  IconSetting::EventScreenIcon = [](ResourceType type) {
    return Current().Info() ? Current().Info()->GetScreenByResource(type) : Sprite();
  };
}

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
  if (Key() != event->keyword || EventType() != event->EventType()) ClearData();
  IsAvailable = false;
  auto fair = main->SpinData();
  SpinData = make<SpinCurrentData>(fair ? fair : make<MainEventData>(MainEventData{.day_spins = 0}));
  Current().key = event->keyword;
  Current().type = event->EventType();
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
  FrontBannerAction = JoinEventAction = nullptr;
  SpinData = nullptr;
  IsFrontBanner = IsMainStarted = IsAvailable = false;
  AppSettings::Events()->IsComplete = false;
}

void GameEventController::Download() { run(GetInfoTask(Key(), {}, nullptr)); }

Task<Ptr<EventInfo>> GameEventController::GetInfoTask(Text key, Cancellation cancellation,
                                                      Ptr<AddressableHandler> handler) {
  return IsAvailable ? Current().GetInfoTask(LoadPath::GAME_EVENTS_DIR + key, cancellation, handler)
                     : ready(EventInfo());
}

void GameEventController::AddTaskEventItems(List<Task<>>& tasks, const Cancellation& cancellation,
                                            const Ptr<AddressableHandler>& handler) {
  if (!AppSettings::Events()->IsComplete) return;
  auto& main = *MainServerData::Own();
  if (auto gloves = AppSettings::Gloves()->GetById(main.current_event->GlovesId()))
    tasks.push_back(WithoutResult(GloveInfo::GetGlovesTask(gloves->keyword, cancellation, handler)));
  if (auto banner = main.EventBanner(); banner && !BannerInfo::GetBanner(banner->id))
    tasks.push_back(WithoutResult(BannerInfo::GetInfoTask(banner->id, cancellation, handler)));
}

void GameEventController::Open(const std::function<void()>& closeAction) {
  auto resultClickBattle = [](bool result) { MainController::Instance().ResultClickBattleEvent(result); };
  switch (EventType()) {
    case GameEventType::hunt: return run(HuntController::Instance().Init(resultClickBattle, EventInfo(), closeAction));
    case GameEventType::eventmap:
      return run(MoonController::Instance().Init(resultClickBattle, EventInfo(), closeAction));
    case GameEventType::spin: return run(SpinController::Instance().Init(EventInfo(), closeAction));
    default: break;
  }
  if (closeAction) closeAction();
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

// All Long Rounds share their resources, all fairs their name.
Text GameEventController::GetResourceName(const Text& type) {
  return LocalizeKey::GetResourceEventName(type, EventType() == GameEventType::hunt ? nameOf(EventType()) : Key());
}
Text GameEventController::GetMapObjectName() {
  return LocalizeKey::GetMapObjectName(IsSpinEvent() ? nameOf(EventType()) : Key());
}

int GameEventController::OpenLevel() {
  return IsSpinEvent() ? Global().spin_open_level : ByKind(Global().hunt_open_level, Global().moon_open_level, never);
}
int GameEventController::ResetPrice() { return ByKind(Global().hunt_reset_price, Global().moon_reset_price, never); }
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
  return ListExtensions::GetByIndex(ByKind(Global().hunt_gold_parts_limits, Global().moon_gloves_resource_limits), lvl);
}
int GameEventController::TopsLimit() {
  return ByKind(Global().hunt_tops_limit, Global().moon_tops_limit, usualTopsLimit);
}
List<Ptr<EventTopsAwards>> GameEventController::TopsAwards() {
  return IsSpinEvent() ? Global().spin_day_tops_awards
                       : ByKind(Global().hunt_day_tops_awards, Global().moon_day_tops_awards);
}
