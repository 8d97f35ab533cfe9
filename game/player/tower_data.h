// The tower ("Lighthouse"): its levels, keys and boxes, the amplifiers and the tower path.
//
// An amplifier raises one of the hero's bonuses. There are six, one for each TowerType from red_stone to
// onix_stone. From Monday to Saturday, each day has its own amplifier. On Sundays, the player chooses one.
// Battles in the tower improve the amplifier of the day. The server sends the values of the six amplifiers as
// fields t1 to t6, in the order of TowerType.
//
//   auto today = main.tower_data->TowerType();                        // the amplifier of the day
#pragma once
#include "game/net/receive_data.h"
#include "game/player/timed_data.h"

// The player climbs the tower separately for each amplifier. Each field is the level that he fights next: t1 on
// days with the amplifier `red_stone`, t6 on days with `onix_stone`.
struct TowerLevels {
  RECORD(TowerLevels);
  FIELD(t1, int32_t) = 0;
  FIELD(t2, int32_t) = 0;
  FIELD(t3, int32_t) = 0;
  FIELD(t4, int32_t) = 0;
  FIELD(t5, int32_t) = 0;
  FIELD(t6, int32_t) = 0;

  // Returns the tower level that the player fights next on days with this amplifier. Returns 1 if there is no
  // amplifier of this type.
  int32_t GetLevel(TowerType type) const;
};

// The level of an amplifier, and the stones that the player has collected for the next level.
struct StoneProgress {
  RECORD(StoneProgress);
  FIELD(lvl, int32_t) = 0;
  FIELD(progress, int32_t) = 0;
};

struct TowerAmps {
  using StoneProgress = ::StoneProgress;
  RECORD(TowerAmps);
  FIELD(t1, Ptr<::StoneProgress>);
  FIELD(t2, Ptr<::StoneProgress>);
  FIELD(t3, Ptr<::StoneProgress>);
  FIELD(t4, Ptr<::StoneProgress>);
  FIELD(t5, Ptr<::StoneProgress>);
  FIELD(t6, Ptr<::StoneProgress>);

  // Returns the level and the stones of an amplifier, or null if there is no amplifier of this type.
  Ptr<::StoneProgress> GetProgress(TowerType type) const;
};

// The damage that each amplifier adds, in per cent.
struct TowerAmpVals {
  RECORD(TowerAmpVals);
  FIELD(t1, float) = 0;
  FIELD(t2, float) = 0;
  FIELD(t3, float) = 0;
  FIELD(t4, float) = 0;
  FIELD(t5, float) = 0;
  FIELD(t6, float) = 0;

  // Returns the damage that an amplifier adds, as a fraction: 0.05 for 5 %. Call it only for the six amplifiers.
  // For any other type it returns 1.
  float GetDamagePercent(TowerType type) const;
  // Sets the damage that an amplifier adds, in per cent: 5 for 5 %. (GetDamagePercent then returns 0.05.)
  void SetDamagePercent(TowerType type, float value);
};

struct TowerData : ReceiveData {
  using TowerLevels = ::TowerLevels;
  using TowerAmps = ::TowerAmps;
  using TowerAmpVals = ::TowerAmpVals;
  RECORD(TowerData, ReceiveData);
  FIELD(tower_weekday, int32_t) = 0;    // 1 is Monday; on day 7 the player chooses the amplifier
  FIELD(tower_exp, int32_t) = 0;        // seconds until the next day
  FIELD(tower_levels, ::TowerLevels);
  FIELD(tower_amps, ::TowerAmps);
  FIELD(tower_amp_vals, ::TowerAmpVals);
  FIELD(tower_keys, uint64_t) = 0;
  FIELD(tower_sunday, int32_t) = 0;     // the TowerType that the player has chosen for Sundays
  FIELD(no_tower, bool) = false;        // not read
  FIELD(box_free_open, uint64_t) = 0;   // boxes that the player can open for free
  FIELD(box_ads_day_cnt, int32_t) = 0;  // boxes opened for a video today
  FIELD(keys_free_cnt, int32_t) = 0;    // free keys taken today

  // The tower path: rewards for won battles in the tower. It has two rows of rewards. Row 0 ("adept") is for
  // everybody. Row 1 ("master") is itself a prize, and only for players who have won this prize.
  FIELD(path_battle_cnt, int32_t) = 0;  // won battles that count towards the next level of the path
  FIELD(path_level, int32_t) = 0;
  FIELD(path_collected_adept, Text);    // the levels whose reward the player has collected: "1,2,3"
  FIELD(path_collected_master, Text);
  FIELD(path_master, int32_t) = 0;      // 1 if the player has the master row
  FIELD(path_exp, int32_t) = 0;         // seconds until the path starts again; 0 before the player has finished it

  List<int32_t> PathCollectedAdept;  // the same two lists as numbers
  List<int32_t> PathCollectedMaster;
  double InitTimePath = 0;           // when `path_exp` was set, by gameClock.real

  // Starts the countdowns, and reads the lists of collected rewards. Call it once for each new record.
  void Init();

  int32_t DayType() const { return tower_weekday; }
  int32_t GetTowerExpTime() const { return SecondsLeft(tower_exp, _initTimeTower); }  // seconds until the next day
  int32_t TowerSelected() const { return tower_sunday; }  // the amplifier that the player has chosen for Sundays
  ::TowerType TowerType() const;                          // the amplifier of the day
  // Call this after each battle in the tower. The server sends the amplifier of the day then, because a new day may
  // have begun during the battle.
  void SetAmplifierOfDay(::TowerType amplifier);
  // These functions set the damage (in per cent), the level and the stones of today's amplifier. SetProgress()
  // ignores negative numbers.
  void SetPercentDamage(float value);
  void SetProgress(int32_t level, int32_t progress);

  // These functions return the values of any amplifier, not only of today's.
  int32_t GetTowerLevel(::TowerType type) const { return tower_levels.GetLevel(type); }
  Ptr<StoneProgress> GetStoneProgress(::TowerType type) const { return tower_amps.GetProgress(type); }
  float GetDamagePercent(::TowerType type) const { return tower_amp_vals.GetDamagePercent(type); }

  bool HasFreeKey() const { return keys_free_cnt < 1; }

  // --- The rewards of the tower path, in two rows ---

  static constexpr int32_t adeptRow = 0;
  static constexpr int32_t masterRow = 1;
  bool HasMaster() const { return path_master == 1; }
  bool HasPathCollected(int32_t row, int32_t level) const;
  bool HasAdeptCollect() const { return HasFreeCollect(adeptRow); }
  bool HasMasterCollect() const { return HasMaster() && HasFreeCollect(masterRow); }
  int32_t GetPachExpTime() const { return SecondsLeft(path_exp, InitTimePath); }

 private:
  // Returns whether the player has reached a level of the tower path without collecting its reward in this row.
  bool HasFreeCollect(int32_t row) const;

  double _initTimeTower = 0;  // when `tower_exp` was set, by gameClock.real
};

// A perk that the player has got in the tower.
struct TowerPerkData {
  RECORD(TowerPerkData);
  FIELD(keyword, Text);     // the name of a BonusesType
  FIELD(value, float) = 0;  // per cent

  ::BonusesType BonusesType() const { return enumOf(keyword, ::BonusesType::none); }
};
