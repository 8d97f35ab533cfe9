// The settings of the current event: levels, prices, limits and awards. The configuration has them once for each
// kind of event (GameEventType), and these functions return those of the current kind. GameEventController, which
// knows this kind, inherits them:
//
//   int level = GameEventController::OpenLevel();
//
// If the current kind of event has no such setting, the functions return 0, `none` or an empty list. Where they
// return another value, a comment names it.
#pragma once
#include "game/core/enums.h"

struct EventTopsAwards;

class EventSettings {
 public:
  static int OpenLevel();  // the level from which players can take part; INT32_MAX if there is no event
  static int TopsLimit();  // how many players a leaderboard shows; 50 if the event doesn't set this
  static List<Ptr<EventTopsAwards>> TopsAwards();

  // The player can start the event again from its beginning. This is called a reset.
  static int ResetPrice();      // in rubies; INT32_MAX if the event has no resets
  static int FreeResetsADay();  // how many resets are free; only for players with an event pass

  // The resource with which the player pays for battles.
  static ResourceType ResourceEvent();
  static int ResourceEventBuyCount();  // how much of it the player can buy at once
  static int ResourceEventBuyPrice();  // for how many rubies

  // Boxes contain awards. The player wins them in battles, or pays for them with rubies or videos.
  static int BoxRubyPrice();
  static int BoxAdsDayCount();       // how many boxes the player can open for videos each day
  static int BoxOpenAdsCount();      // how many boxes one video opens; not used at present
  static int BoxRefreshRubyPrice();  // not used at present
  static List<Text> BoxesLoot();     // what a box can contain: "coins:40"

  // Returns how much material the event's gloves need to get from `lvl` stars to the next star.
  static int GlovesPartLimit(int lvl);
};
