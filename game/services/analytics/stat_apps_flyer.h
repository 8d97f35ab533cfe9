// Tells the attribution service where players came from, how far they get, and what advertisements earn.
#pragma once
#include "engine/task/task.h"
#include "game/core/singleton.h"

struct AdRevenuePaidStatData;
struct LevelUpStatData;

class StatAppsFlyer : public Singleton<StatAppsFlyer> {
 public:
  // Once the player has answered the consent question.
  static void Initialization();
  // Under which id the publisher knows this player; empty when it doesn't.
  static Task<Text> RunPellionApplicationIdentityTask();

 private:
  void AdRevenuePaidAction(AdRevenuePaidStatData& data);
  void LevelUpEvent(LevelUpStatData& data);
};

// Passes on every single advertisement that was shown.
class StatAppsFlyerConnector : public Singleton<StatAppsFlyerConnector> {
 public:
  static void Initialization();

 private:
  void AppsAdEvent(AdRevenuePaidStatData& data);
  void FireBaseAdEvent(AdRevenuePaidStatData& data);
};
