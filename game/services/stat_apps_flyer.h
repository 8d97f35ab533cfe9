// Tells the attribution service where players came from.
#pragma once
#include "game/core/singleton.h"

class StatAppsFlyer : public Singleton<StatAppsFlyer> {
 public:
  // Once the player has answered the consent question.
  static void Initialization();
};

// Passes on to it what advertisements have earned.
class StatAppsFlyerConnector : public Singleton<StatAppsFlyerConnector> {
 public:
  static void Initialization();
};
