// The limited-time event that runs now: whether the player may see it, its file and its look, its window, and the
// numbers that depend on its kind.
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
    Ptr<MainEventData> eventData;          // all zero unless a fair is on
  };

  static inline bool IsAvailable = false;  // there is an event, it is open to the player, and its file is here
  static inline bool HasGameEvent = false;  // the server tells of one
  static inline bool IsLockLevel = false;  // the player's level is too low for it
  static inline bool IsFrontBanner = false;  // the home page is to be seen
  static inline bool IsMainStarted = false;  // and nothing comes up by itself any more
  static inline std::function<void()> FrontBannerAction;
  static inline std::function<void()> JoinEventAction;  // the player has joined
  static inline Ptr<SpinCurrentData> SpinData;

  // After every "/main". Fetches the event's file, and begins to fetch its look.
  static Task<> Initialization(Ptr<MainPack> main);
  static void ClearData();
  static void Download();
  // The event's look; none while it isn't available, or when the download fails.
  static Task<Ptr<::EventInfo>> GetInfoTask(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler);
  // Adds the loads of the event's own gloves and banner.
  static void AddTaskEventItems(List<Task<>>& tasks, const Cancellation& cancellation,
                                const Ptr<AddressableHandler>& handler);
  // The event's window; `closeAction` runs when it closes, without one at once.
  static void Open(const std::function<void()>& closeAction);

  static const Text& Key();
  static GameEventType EventType();
  static const Ptr<::EventInfo>& EventInfo();
  static Text Config(GameEventType type);  // the name of that kind's file

  // The event's own name for "event_tickets", "gloves_resource" or "free_open".
  static Text GetResourceName(const Text& type);
  static Text GetMapObjectName();

  static int OpenLevel();
  static int ResetPrice();
  static int FreeResetsADay();  // with an event pass
  static ResourceType ResourceEvent();
  static int ResourceEventBuyCount();
  static int ResourceEventBuyPrice();
  static int BoxOpenAdsCount();
  static int BoxAdsDayCount();
  static int BoxRefreshRubyPrice();
  static int BoxRubyPrice();
  static List<Text> BoxesLoot();
  // The material that its gloves need for the star after this one; 0 for an event without any.
  static int GlovesPartLimit(int lvl);
  static int TopsLimit();
  static List<Ptr<EventTopsAwards>> TopsAwards();
};
