// Reports to the attribution service, which shows the publisher from which advertising campaign a player has
// come. There are two classes, and the game starts both:
//
//   StatAppsFlyer             starts the service, and reports the levels that the player reaches. It also reports
//                             the revenue of advertisements to the analytics service, as purchases.
//   StatAppsFlyerConnector    reports each advertisement with its details and its revenue to both services.
#pragma once
#include "engine/task/task.h"
#include "game/core/singleton.h"

struct AdRevenuePaidStatData;
struct LevelUpStatData;

class StatAppsFlyer : public Singleton<StatAppsFlyer> {
 public:
  // Call this after the player has answered the consent question.
  static void Initialization();
  // Requests the publisher's id for this player, and returns it. Returns an empty text if the request fails.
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
