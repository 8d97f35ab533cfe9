// Two classes that report to the attribution service, which shows the publisher from which advertising campaign a
// player has come:
//
//   StatAppsFlyer::Initialization();                                              // at the start of the game
//   StatAppsFlyerConnector::Initialization();
//   Text id = co_await StatAppsFlyer::RunPellionApplicationIdentityTask();        // after each login
//
// After that, the classes send their reports by themselves:
//
// - StatAppsFlyer reports certain levels of the player to the attribution service, for example as
//   "af_level_achieved_20". It reports the revenue of advertisements to analytics as "purchase".
// - StatAppsFlyerConnector reports the revenue of advertisements to the attribution service, and to analytics as
//   "ad_impression".
#pragma once
#include "engine/task/task.h"
#include "game/core/singleton.h"

struct AdRevenuePaidStatData;
struct LevelUpStatData;

class StatAppsFlyer : public Singleton<StatAppsFlyer> {
 public:
  // Starts the attribution service. Call this after the player has answered the consent question.
  static void Initialization();
  // Requests the id that the publisher has given to this player, and passes it to the attribution service, so that
  // its reports name the player. Returns the id, or an empty text if the request fails.
  static Task<Text> RunPellionApplicationIdentityTask();

 private:
  void AdRevenuePaidAction(AdRevenuePaidStatData& data);
  void LevelUpEvent(LevelUpStatData& data);
};

class StatAppsFlyerConnector : public Singleton<StatAppsFlyerConnector> {
 public:
  static void Initialization();

 private:
  void AppsAdEvent(AdRevenuePaidStatData& data);
  void FireBaseAdEvent(AdRevenuePaidStatData& data);
};
