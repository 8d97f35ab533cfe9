// GameEventController knows the limited-time event that runs now, and opens its window. It downloads the event's
// configuration and its pictures. Its base class EventSettings returns the event's prices and limits.
//
//   co_await GameEventController::Initialization(main);      // after each answer to "/main"
//   if (GameEventController::IsAvailable) GameEventController::Open(nullptr);
#pragma once
#include <functional>

#include "engine/task/waits.h"
#include "game/core/content/addressable_handler.h"
#include "game/events/event_settings.h"

struct EventInfo;
struct MainEventData;
struct MainPack;

class GameEventController : public EventSettings {
 public:
  // ---- The state of the event ----

  // Only this class may write these three flags. Other code reads them.
  static inline bool HasGameEvent = false;   // there is an event, or one is announced
  static inline bool IsAvailable = false;    // the player can open the event, and its configuration has been loaded
  static inline bool IsLockLevel = false;    // the player's level is too low for the event

  // Reads the current event from the player's state, and downloads what is missing. Ends when the configuration
  // has been loaded. The download of the event's pictures then continues in the background.
  static Task<> Initialization(Ptr<MainPack> main);
  static void ClearData();                   // forgets the event
  // Opens the window of the event. `closeAction` runs when the player closes it, or at once if
  // it can't be opened.
  static void Open(const std::function<void()>& closeAction);

  // ---- Downloads ----

  // Returns the event's pictures and templates, and downloads them first if necessary. Returns null if the event
  // isn't available or if the download fails. `key` is the name of the event, as Key() returns it. `cancellation`
  // ends the waiting, but not the download. `handler` gets the progress, and may be null.
  static Task<Ptr<::EventInfo>> GetInfoTask(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler);
  // Adds tasks to the list that download the gloves and the banner that the player can win in the event.
  static void AddTaskEventItems(List<Task<>>& tasks, const Cancellation& cancellation,
                                const Ptr<AddressableHandler>& handler);

  // ---- What the event is, and what its things are called ----

  static const Text& Key();                  // the name of the event in files and texts (CurrentEvent::keyword)
  static GameEventType EventType();
  // Returns the event's pictures and templates, or null until they have been downloaded. The function has the same
  // name as the type EventInfo, so this class must write the type as `::EventInfo`.
  static const Ptr<::EventInfo>& EventInfo();

  // Returns the name that the current event gives to a resource. `type` is for example "event_tickets",
  // "gloves_resource" or "free_open".
  static Text GetResourceName(const Text& type);
  static Text GetMapObjectName();

  // ---- For the global map, the main menu and the spin event ----

  // Runs when the player has joined the event. The global map then hides the bubble that asks him to join.
  static inline std::function<void()> JoinEventAction;

  // The main menu sets these two flags.
  static inline bool IsFrontBanner = false;  // no popup covers the main menu
  static inline bool IsMainStarted = false;  // the popups that open at the start have been closed
  // Runs when no popup covers the main menu any more. The event's banner sets this action, so that the guide (the
  // tutorial) can point at the banner.
  static inline std::function<void()> FrontBannerAction;

  // The player's data of the spin event, set by Initialization(). During other events, all numbers in `eventData`
  // are 0.
  struct SpinCurrentData {
    Ptr<MainEventData> eventData;
  };
  static inline Ptr<SpinCurrentData> SpinData;

 private:
  static void Download();
  static Text Config(GameEventType type);    // the name of the configuration file for this kind of event
};
