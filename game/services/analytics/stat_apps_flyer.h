// Tells the attribution service where players came from, how far they get, and what advertisements earn.
#pragma once
#include "engine/task/waits.h"
#include "game/core/singleton.h"
#include "game/publisher/operation_result.h"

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

  std::optional<Later<Pellion::OperationResult<Text>>> _earlyIdentity;       // asked for while the start does other things
};

// Passes on every single advertisement that was shown.
class StatAppsFlyerConnector : public Singleton<StatAppsFlyerConnector> {
 public:
  static void Initialization();

 private:
  void AppsAdEvent(AdRevenuePaidStatData& data);
  void FireBaseAdEvent(AdRevenuePaidStatData& data);
};
