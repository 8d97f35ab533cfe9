// Reports to the attribution service, which shows the publisher from which advertising campaign a player has
// come. The game starts two classes, StatAppsFlyer first. They report by themselves:
//
//   when                            class                     to the service    event
//   the player reaches level 20     StatAppsFlyer             attribution       "af_level_achieved_20"
//   an advertisement brings money   StatAppsFlyer             analytics         "purchase"
//                                   StatAppsFlyerConnector    analytics         "ad_impression"
//                                   StatAppsFlyerConnector    attribution       the revenue
#pragma once
#include "engine/task/task.h"
#include "game/core/singleton.h"

struct AdRevenuePaidStatData;
struct LevelUpStatData;

class StatAppsFlyer : public Singleton<StatAppsFlyer> {
 public:
  // Starts the attribution service. Call this after the player has answered the consent question.
  static void Initialization();
  // Requests the publisher's id for this player, which the attribution service needs, too. Returns the id, or an
  // empty text if the request fails.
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
