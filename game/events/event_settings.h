// Returns the settings of the current event: levels, prices, limits and awards. Each kind of event (GameEventType)
// has settings of its own. Call the functions through GameEventController, which knows the current event:
//
//   int level = GameEventController::OpenLevel();
//
// If the current kind of event doesn't have a setting, its function returns 0, `none` or an empty list, unless a
// comment names another value.
#pragma once
#include "game/core/enums.h"

struct EventTopsAwards;

class EventSettings {
 public:
  static int OpenLevel();              // the level from which players can take part; INT32_MAX if there is no event
  static int TopsLimit();              // how many players a leaderboard shows; 50 if the event doesn't set this
  static List<Ptr<EventTopsAwards>> TopsAwards();

  // The player can start the event again from its beginning. This is called a reset.
  static int ResetPrice();             // in rubies; INT32_MAX if the event has no resets
  static int FreeResetsADay();         // how many resets are free; only for players with an event pass

  // The resource with which the player pays for battles.
  static ResourceType ResourceEvent();
  static int ResourceEventBuyCount();  // how much of this resource the player gets when he buys some
  static int ResourceEventBuyPrice();  // how many rubies he pays for that

  // Boxes contain awards. The player wins them in battles, or pays for them with rubies or videos.
  static int BoxRubyPrice();
  static int BoxAdsDayCount();         // how many boxes the player can open for videos each day
  static int BoxOpenAdsCount();        // how many boxes one video opens; not used at present
  static int BoxRefreshRubyPrice();    // not used at present
  static List<Text> BoxesLoot();       // what a box can contain: "coins:40"

  // Returns how much material the event's gloves need to get from `lvl` stars to the next star.
  static int GlovesPartLimit(int lvl);
};
