// The parameters that nearly every analytics event contains, such as the player's level and coins. The values come
// from the player's state, and from numbers that are saved on the device. The program has one GlobalStatData, and
// updates it before each event:
//
//   stat.SetMain(main);                     // once, when the player's state has arrived
//   stat.CalculateFinish();                 // before each event: fills all fields
//
// Other code only reports two numbers, because the player's state doesn't always contain them:
//
//   GlobalStatData::PlayCount(12);          // the battles that the player has begun
//   GlobalStatData::SetAchComplete(3);      // the achievements that the player has reached
#pragma once
#include <functional>

#include "game/core/analytics/stat_data.h"

struct MainPack;

struct GlobalStatData : StatData {
  STAT_DATA(GlobalStatData);
  FIELD(equip, Text);                      // worn equipment: "helmet:gale_rare/boots:tide_common"
  FIELD(gadget, Text);                     // worn gadgets, in the same format
  FIELD(playtime, int64_t) = 0;            // seconds that the game has been open since it was installed
  FIELD(level_count, int32_t) = 0;         // battles that the player has begun
  FIELD(payer, int32_t) = 0;               // saved on the device, but nothing in the game sets it
  FIELD(global_level, int32_t) = 0;        // the player's campaign stage
  FIELD(soft_balance, int64_t) = 0;        // coins
  FIELD(hard_balance, int64_t) = 0;        // rubies
  FIELD(damage_level, int32_t) = 0;
  FIELD(health_level, int32_t) = 0;
  FIELD(premium_pass, int32_t) = 0;        // 1 if the player has the premium event pass
  FIELD(battle_currency_balance, Text);    // tickets and keys: "arena_ticket:3/tower_keys:1"
  FIELD(pvp_result, Text);                 // wins and losses in the arena: "12/7"
  FIELD(is_clan, int32_t) = 0;             // 1 if the player is in a clan
  FIELD(achievements_level, int32_t) = 0;  // the player's rank, see AchRank
  FIELD(no_ads, int32_t) = 0;              // 1 if the player has premium
  FIELD(achievements_сount, int32_t) = 0;  // "с" is a Cyrillic letter, as the events have always had it

  void SetMain(const Ptr<MainPack>& main);
  bool IsInit() const { return _isInit; }  // whether SetMain has been called
  // Updates all fields. Also adds the time since the last call to the playtime that is saved on the device.
  void CalculateFinish() override;

  // These functions save a number on the device. The next call of CalculateFinish() copies it into its field.
  static void PlayCount(int32_t count);
  static void SetAchComplete(int32_t count);
  static int32_t AchComplete();  // returns the number that SetAchComplete has saved

  // A function that returns the player's wins and losses in the arena. The code of the arena sets it, because this
  // file can't include the arena. The default returns 0 and 0.
  static std::function<std::pair<int32_t, int32_t>()> ArenaResults;

 private:
  // --- Steps of CalculateFinish() ---
  void SetFromState();
  void AddPlaytime();
  void SetBattleCurrencies();
  void SetAchievements();

  // These functions return numbers that are saved on the device.
  static int32_t PlayCount();
  static float PlayTime();  // seconds
  static int32_t ArenaTicket();
  static int32_t EventTicket();
  static int32_t TowerKeys();
  static int32_t AchLevel();  // the player's rank
  static int32_t Payer();

  Ptr<MainPack> _main;
  double _lastTime = 0;  // when CalculateFinish ran last, by gameClock.now()
  bool _isInit = false;
};
