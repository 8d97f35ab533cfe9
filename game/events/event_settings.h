// The settings of the current event: levels, prices, limits and awards. The configuration has them once for each
// kind of event (GameEventType), and these functions return those of the current kind. If it has no such setting,
// the result is 0 or empty, except for OpenLevel() and ResetPrice(), which no player can reach or pay then, and
// for TopsLimit(), which is 50. Call them as members of GameEventController:
//
//   int level = GameEventController::OpenLevel();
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
