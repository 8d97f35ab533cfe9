// Tells the attribution service where players came from.
#pragma once
#include "engine/task/task.h"
#include "game/core/singleton.h"

class StatAppsFlyer : public Singleton<StatAppsFlyer> {
 public:
  // Once the player has answered the consent question.
  static void Initialization();
  // Under which id the publisher knows this player; empty when it doesn't.
  static Task<Text> RunPellionApplicationIdentityTask();
};

// Passes on to it what advertisements have earned.
class StatAppsFlyerConnector : public Singleton<StatAppsFlyerConnector> {
 public:
  static void Initialization();
};
