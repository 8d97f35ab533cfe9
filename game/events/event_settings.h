// The settings of the current event: levels, prices, limits and awards. The configuration has them once for each
// kind of event (GameEventType), and these functions return those of the current kind. GameEventController, which
// knows this kind, inherits them:
//
//   int level = GameEventController::OpenLevel();
//
// If the current kind of event has no such setting, the functions return 0, `none` or an empty list. Three return
// another value then: OpenLevel() and ResetPrice() return INT32_MAX, so that no player has the level or can pay
// the price. TopsLimit() returns 50.
#pragma once
#include "game/core/enums.h"

struct EventTopsAwards;

class EventSettings {
 public:
  static int OpenLevel();  // the level from which players can take part
  static int TopsLimit();  // how many players a leaderboard shows
  static List<Ptr<EventTopsAwards>> TopsAwards();

  // A new run, for players who start the event again.
  static int ResetPrice();
  static int FreeResetsADay();  // for players with an event pass

  // The resource that the player needs for battles.
  static ResourceType ResourceEvent();
  static int ResourceEventBuyCount();  // how much of it the player can buy at once
  static int ResourceEventBuyPrice();  // for how many rubies

  // Boxes.
  static int BoxRubyPrice();
  static int BoxRefreshRubyPrice();
  static int BoxOpenAdsCount();
  static int BoxAdsDayCount();    // how many boxes the player can open for videos each day
  static List<Text> BoxesLoot();  // what a box can contain: "coins:40"

  // Returns how much material the event's gloves need to get from `lvl` stars to the next star.
  static int GlovesPartLimit(int lvl);
};
