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
#include "game/core/without_result.h"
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
constexpr const char* noFile = "no_json";  // what Config() returns for events without a configuration file

// The pictures and templates of the current event (EventInfo), and which event this is.
struct LoadedEvent : EventAsset {
  Text key;
  GameEventType type = GameEventType::none;
};
LoadedEvent& ThisEvent() { return singletons::only<LoadedEvent>(); }

// Adds a counter for the event's tickets to the resource bar in the shop. If the bar already has this counter, only
// sets its icon again, because it may be that of the previous event.
void AddTicketsCounter() {
  constexpr auto ticketType = ResourceType::event_tickets;
  auto icon = ThisEvent().Info()->GetSpriteByResource(ticketType);
  if (!icon) return;  // the event has no tickets

  if (ResourceBar::HasPad(ticketType)) ResourceBar::GetResourcePad(ticketType)->Init(ticketType);
  else ResourceBar::AddResourceToShop(ticketType);
}

// Returns the pictures and templates of the current event. Until they have been downloaded, returns an
// empty EventInfo.
const EventInfo& LookOrEmpty() {
  static const EventInfo empty{};
  const auto& look = ThisEvent().Info();
  return look ? *look : empty;
}

// Sets the functions by which slots, icons and red dots get things of the current event. Their own code is in a
// lower layer, so it can't include the code of the events.
void ConnectSlotsAndIcons() {
  IndicatorController::IsAvailable.Events = [] { return GameEventController::IsAvailable; };
  slotHooks.EventResourceName = [](AwardType type) { return GameEventController::GetResourceName(nameOf(type)); };
  GameSlot::EventSlot = [](AwardType type) { return LookOrEmpty().GetSlotByAward(type); };
  IconSetting::EventIcon = [](ResourceType type) { return LookOrEmpty().GetSpriteByResource(type); };
  IconSetting::EventScreenIcon = [](ResourceType type) { return LookOrEmpty().GetScreenByResource(type); };

  ThisEvent().LoadedAction.set(AddTicketsCounter);  // runs when the event's icons have been downloaded
}

// Remembers which event runs now. If another event ran before, forgets everything about that one.
void SetCurrentEvent(const CurrentEvent& event) {
  bool isSameEvent = ThisEvent().key == event.keyword && ThisEvent().type == event.EventType();
  if (!isSameEvent) GameEventController::ClearData();

  ThisEvent().key = event.keyword;
  ThisEvent().type = event.EventType();
}

// Returns the player's data of the spin event. If the current event isn't a spin event, all values are 0.
Ptr<MainEventData> SpinDataOf(const MainPack& main) {
  auto spinData = main.SpinData();
  if (spinData) return spinData;
  return make<MainEventData>(MainEventData{.day_spins = 0});  // the other values are 0 by default
}

// Returns whether the event's configuration file has been loaded.
bool HasFile() { return AppSettings::Events()->IsComplete; }

// Loads the event's configuration file. HasFile() tells afterwards whether this has worked.
Task<> LoadFile(Text name, Text key) {
  if (name == noFile) {
    AppSettings::Events()->IsComplete = true;  // there is nothing to load
    co_return;
  }

  co_await AppSettings::DownloadEvent(name);  // sets IsComplete to true if the download succeeds
  if (HasFile()) AppSettings::Events()->InitCurrentEventmapData(key);
}

// Called when the server has allowed or refused a battle of the event. Closes the main menu for the battle. If
// there is no battle, loads the player's state again.
void OnBattleAnswer(bool isAllowed) { MainController::Instance().ResultClickBattleEvent(isAllowed); }
}  // namespace

// Takes the current event from the player's state. If the player can take part in the event, loads its
// configuration, and starts to download its pictures.
Task<> GameEventController::Initialization(Ptr<MainPack> main) {
  ConnectSlotsAndIcons();

  const auto& event = *main->current_event;
  SetCurrentEvent(event);
  SpinData = make<SpinCurrentData>(SpinDataOf(*main));

  HasGameEvent = event.State() != EventState::none && !Key().empty();
  IsLockLevel = main->profile->level < OpenLevel();
  IsAvailable = false;  // until the configuration has been loaded
  bool canTakePart = HasGameEvent && !IsLockLevel;
  if (!canTakePart) co_return;

  Text fileName = Config(EventType());
  if (!HasFile()) co_await LoadFile(fileName, Key());
  IsAvailable = HasFile();
  Download();
}

void GameEventController::ClearData() {
  ThisEvent().Clear();
  ThisEvent().key.clear();
  ThisEvent().type = GameEventType::none;
  AppSettings::Events()->IsComplete = false;

  FrontBannerAction = nullptr;
  JoinEventAction = nullptr;
  SpinData = nullptr;
  IsFrontBanner = false;
  IsMainStarted = false;
  IsAvailable = false;
}

// Starts to download the pictures of the event, if it is available.
void GameEventController::Download() { run(GetInfoTask(Key(), /*cancellation=*/{}, /*handler=*/nullptr)); }

Task<Ptr<EventInfo>> GameEventController::GetInfoTask(Text key, Cancellation cancellation,
                                                      Ptr<AddressableHandler> handler) {
  if (!IsAvailable) return ready(EventInfo());
  return ThisEvent().GetInfoTask(LoadPath::GAME_EVENTS_DIR + key, cancellation, handler);
}

// Adds tasks that download the pictures of the gloves and of the banner that the event awards. The event's own
// download doesn't contain them. A task ends at once if its item has been loaded already.
void GameEventController::AddTaskEventItems(List<Task<>>& tasks, const Cancellation& cancellation,
                                            const Ptr<AddressableHandler>& handler) {
  if (!HasFile()) return;
  auto& main = *MainServerData::Own();

  auto gloves = AppSettings::Gloves()->GetById(main.current_event->GlovesId());
  if (gloves) tasks.push_back(WithoutResult(GloveInfo::GetGlovesTask(gloves->keyword, cancellation, handler)));

  auto banner = main.EventBanner();
  if (banner) tasks.push_back(WithoutResult(BannerInfo::GetInfoTask(banner->id, cancellation, handler)));
}

// Opens the window of the current event. Each kind of event has a controller of its own.
void GameEventController::Open(const std::function<void()>& closeAction) {
  auto info = ThisEvent().Info();  // the pictures and templates of this event

  switch (EventType()) {
    case GameEventType::hunt: run(HuntController::Instance().Init(OnBattleAnswer, info, closeAction)); break;
    // MoonController is for all map events, and not only for "moon".
    case GameEventType::eventmap: run(MoonController::Instance().Init(OnBattleAnswer, info, closeAction)); break;
    case GameEventType::spin: run(SpinController::Instance().Init(info, closeAction)); break;
    default:
      if (closeAction) closeAction();
  }
}

const Text& GameEventController::Key() { return ThisEvent().key; }
GameEventType GameEventController::EventType() { return ThisEvent().type; }
const Ptr<EventInfo>& GameEventController::EventInfo() { return ThisEvent().Info(); }

// Returns the name of the configuration file that all events of this kind use, or `noFile` if they don't need one.
Text GameEventController::Config(GameEventType type) {
  switch (type) {
    case GameEventType::hunt: return "hunt";
    case GameEventType::eventmap: return "moon";
    case GameEventType::spin: return noFile;
    default: return "";  // an unknown kind of event
  }
}

Text GameEventController::GetResourceName(const Text& type) {
  // All hunts use the same names for their resources. Other events have names of their own.
  bool isHunt = EventType() == GameEventType::hunt;
  return LocalizeKey::GetResourceEventName(type, isHunt ? nameOf(EventType()) : Key());
}

Text GameEventController::GetMapObjectName() {
  // All spin events have the same name on the map.
  bool isSpinEvent = EventType() == GameEventType::spin;
  return LocalizeKey::GetMapObjectName(isSpinEvent ? nameOf(EventType()) : Key());
}
