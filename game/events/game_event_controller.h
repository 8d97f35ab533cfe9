// GameEventController knows the limited-time event that runs now. It downloads the event's file and its look, opens
// its window, and returns the settings that depend on the kind of event (GameEventType): hunt, eventmap or spin.
//
//   co_await GameEventController::Initialization(main);      // after each answer to "/main"
//   if (GameEventController::IsAvailable) GameEventController::Open(nullptr);
#pragma once
#include <functional>

#include "engine/task/waits.h"
#include "game/core/content/addressable_handler.h"
#include "game/core/enums.h"

struct EventInfo;
struct EventTopsAwards;
struct MainEventData;
struct MainPack;

class GameEventController {
 public:
  struct SpinCurrentData {
    Ptr<MainEventData> eventData;  // all values are 0 unless the current event is a spin event
  };

  static inline bool HasGameEvent = false;  // there is an event, or one is announced
  static inline bool IsAvailable = false;   // the player can open the event, and its file has been loaded
  static inline bool IsLockLevel = false;   // the player's level is too low for it

  // These tell the event's banner when the guide may point at it.
  static inline bool IsFrontBanner = false;               // no popup covers the main menu
  static inline bool IsMainStarted = false;  // the popups that open by themselves at the start are closed
  static inline std::function<void()> FrontBannerAction;  // runs when the main menu is uncovered
  static inline std::function<void()> JoinEventAction;  // runs when the player has joined the event
  static inline Ptr<SpinCurrentData> SpinData;

  // Reads the current event from the player's state, and downloads what is missing. Ends when the event's file is
  // there. The download of the look goes on.
  static Task<> Initialization(Ptr<MainPack> main);
  static void ClearData();  // forgets the event
  static void Download();   // starts to download the look
  // Returns the event's look, and downloads it first if necessary. Returns null if the event isn't available or if
  // the download fails.
  static Task<Ptr<::EventInfo>> GetInfoTask(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler);
  // Adds the downloads of the gloves and the banner that the event awards.
  static void AddTaskEventItems(List<Task<>>& tasks, const Cancellation& cancellation,
                                const Ptr<AddressableHandler>& handler);
  // Opens the window of the event. `closeAction` runs when the player closes it, or at once if it can't be opened.
  static void Open(const std::function<void()>& closeAction);

  static const Text& Key();  // CurrentEvent::keyword
  static GameEventType EventType();
  static const Ptr<::EventInfo>& EventInfo();  // the look; null until it has been downloaded
  static Text Config(GameEventType type);      // the name of the file for this kind of event

  // Returns what the event calls its "event_tickets", "gloves_resource" or "free_open".
  static Text GetResourceName(const Text& type);
  static Text GetMapObjectName();

  // Settings of this kind of event. Those that it doesn't have are 0 or empty.
  static int OpenLevel();  // the level from which players can take part
  static int ResetPrice();
  static int FreeResetsADay();          // for players with an event pass
  static ResourceType ResourceEvent();  // what the player needs for battles
  static int ResourceEventBuyCount();   // how much of it the player can buy at once
  static int ResourceEventBuyPrice();   // for how many rubies
  static int BoxOpenAdsCount();
  static int BoxAdsDayCount();
  static int BoxRefreshRubyPrice();
  static int BoxRubyPrice();
  static List<Text> BoxesLoot();
  // Returns how much material the event's gloves need for the star after this one.
  static int GlovesPartLimit(int lvl);
  static int TopsLimit();
  static List<Ptr<EventTopsAwards>> TopsAwards();
};
