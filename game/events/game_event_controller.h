// The limited-time event that runs now: its files, its banner on the home page, its window.
#pragma once
#include <functional>

#include "engine/task/waits.h"
#include "game/core/content/addressable_handler.h"

struct MainPack;

class GameEventController {
 public:
  static inline bool IsAvailable = false;                // there is an event, and it is open to the player
  static inline bool IsFrontBanner = false;              // the home page is to be seen
  static inline bool IsMainStarted = false;              // and nothing comes up by itself any more
  static inline std::function<void()> FrontBannerAction;

  // Fetches what belongs to the player's event.
  static Task<> Initialization(Ptr<MainPack> /*main*/) { co_return; }
  // Adds the loads of the event's own items.
  static void AddTaskEventItems(List<Task<>>& /*tasks*/, const Cancellation& /*cancellation*/, const Ptr<AddressableHandler>& /*handler*/) {
  }
  // The event's window; `closeAction` runs when it closes, without an event at once.
  static void Open(const std::function<void()>& closeAction);
  static void ClearData() {}

  // The event's own name for "event_tickets" or "gloves_resource".
  static Text GetResourceName(const Text& type);
  // LATER: how many of its tickets are sold at once, and for how many rubies.
  static uint64_t ResourceEventBuyCount() { return 0; }
  static uint64_t ResourceEventBuyPrice() { return 0; }
  // The material that its gloves need from this number of stars to the next; 0 for an event without any.
  static int GlovesPartLimit(int lvl);
};
