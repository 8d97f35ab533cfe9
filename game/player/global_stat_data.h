// What analytics is told of the player with nearly every event.
#pragma once
#include <functional>

#include "game/core/analytics/stat_data.h"

struct MainPack;

// One for the process. Computed anew before each event, from the player's state and from numbers that the device
// remembers between runs.
struct GlobalStatData : StatData {
  STAT_DATA(GlobalStatData);
  FIELD(equip, Text);
  FIELD(gadget, Text);
  FIELD(playtime, int64_t) = 0;            // seconds, over all runs
  FIELD(level_count, int32_t) = 0;
  FIELD(payer, int32_t) = 0;
  FIELD(global_level, int32_t) = 0;
  FIELD(soft_balance, int64_t) = 0;
  FIELD(hard_balance, int64_t) = 0;
  FIELD(damage_level, int32_t) = 0;
  FIELD(health_level, int32_t) = 0;
  FIELD(premium_pass, int32_t) = 0;
  FIELD(battle_currency_balance, Text);
  FIELD(pvp_result, Text);                 // wins and losses in the arena: "12/7"
  FIELD(is_clan, int32_t) = 0;
  FIELD(achievements_level, int32_t) = 0;
  FIELD(no_ads, int32_t) = 0;
  FIELD(achievements_сount, int32_t) = 0;  // the letter before "ount" is Cyrillic, as the events have always had it

  void SetMain(const Ptr<MainPack>& main);
  bool IsInit() const { return _isInit; }
  void CalculateFinish() override;
  static void SetAchComplete(int32_t count);

  // Remembered on the device.
  static int32_t PlayCount();
  static void PlayCount(int32_t count);
  static float PlayTime();
  static int32_t ArenaTicket();
  static int32_t EventTicket();
  static int32_t TowerKeys();
  static int32_t AchComplete();
  static int32_t AchLevel();
  static int32_t Payer();

  // The arena's wins and losses; the arena sets it.
  static std::function<std::pair<int32_t, int32_t>()> ArenaResults;

 private:
  Ptr<MainPack> _main;
  double _lastTime = 0;
  bool _isInit = false;
};
