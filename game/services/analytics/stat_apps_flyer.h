// Sends the levels that players reach, and the revenue of advertisements, to the attribution service. This service
// shows the publisher from which advertising campaign a player has come.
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

// Reports the revenue of each advertisement that was shown, both to the attribution and to the analytics service.
class StatAppsFlyerConnector : public Singleton<StatAppsFlyerConnector> {
 public:
  static void Initialization();

 private:
  void AppsAdEvent(AdRevenuePaidStatData& data);
  void FireBaseAdEvent(AdRevenuePaidStatData& data);
};
