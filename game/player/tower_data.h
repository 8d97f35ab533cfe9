// The tower mode.
#pragma once
#include "game/net/receive_data.h"
#include "game/player/timed_data.h"

// The six stone types are the entries t1 to t6 of these records, in the order of TowerType.
struct TowerLevels {
  RECORD(TowerLevels);
  FIELD(t1, int32_t) = 0;
  FIELD(t2, int32_t) = 0;
  FIELD(t3, int32_t) = 0;
  FIELD(t4, int32_t) = 0;
  FIELD(t5, int32_t) = 0;
  FIELD(t6, int32_t) = 0;

  int32_t GetLevel(TowerType type) const;  // 1 for what is no stone
};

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

  Ptr<::StoneProgress> GetProgress(TowerType type) const;
};

// The damage that each stone adds, in percent.
struct TowerAmpVals {
  RECORD(TowerAmpVals);
  FIELD(t1, float) = 0;
  FIELD(t2, float) = 0;
  FIELD(t3, float) = 0;
  FIELD(t4, float) = 0;
  FIELD(t5, float) = 0;
  FIELD(t6, float) = 0;

  float GetDamagePercent(TowerType type) const;      // as a fraction; 1 for what is no stone
  void SetDamagePercent(TowerType type, float value);
};

// Today's tower, its keys and boxes, the stones' amplifiers and the path with its two rows of rewards.
struct TowerData : ReceiveData {
  using TowerLevels = ::TowerLevels;
  using TowerAmps = ::TowerAmps;
  using TowerAmpVals = ::TowerAmpVals;
  RECORD(TowerData, ReceiveData);
  FIELD(tower_weekday, int32_t) = 0;       // 7: the player picks the stone himself
  FIELD(tower_exp, int32_t) = 0;
  FIELD(tower_levels, ::TowerLevels);
  FIELD(tower_amps, ::TowerAmps);
  FIELD(tower_amp_vals, ::TowerAmpVals);
  FIELD(tower_keys, uint64_t) = 0;
  FIELD(tower_sunday, int32_t) = 0;        // the stone that he picked
  FIELD(no_tower, bool) = false;
  FIELD(box_free_open, uint64_t) = 0;
  FIELD(box_ads_day_cnt, int32_t) = 0;
  FIELD(keys_free_cnt, int32_t) = 0;
  FIELD(path_battle_cnt, int32_t) = 0;
  FIELD(path_level, int32_t) = 0;
  FIELD(path_collected_adept, Text);
  FIELD(path_collected_master, Text);
  FIELD(path_master, int32_t) = 0;         // 1: the master row is open
  FIELD(path_exp, int32_t) = 0;

  List<int32_t> PathCollectedAdept;
  List<int32_t> PathCollectedMaster;
  double InitTimePath = 0;

  void Init();
  bool HasFreeKey() const { return keys_free_cnt < 1; }
  bool HasMaster() const { return path_master == 1; }
  int32_t DayType() const { return tower_weekday; }
  int32_t TowerSelected() const { return tower_sunday; }
  ::TowerType TowerType() const;           // today's stone
  void SetTowerType(::TowerType type);     // it is the day of this one
  int32_t GetTowerLevel(::TowerType type) const { return tower_levels.GetLevel(type); }
  Ptr<StoneProgress> GetStoneProgress(::TowerType type) const { return tower_amps.GetProgress(type); }
  float GetDamagePercent(::TowerType type) const { return tower_amp_vals.GetDamagePercent(type); }
  void SetPercentDamage(float value);      // today's stone
  void SetProgress(int32_t level, int32_t progress);      // today's stone; a negative number changes nothing
  int32_t GetTowerExpTime() const { return SecondsLeft(tower_exp, _initTimeTower); }
  int32_t GetPachExpTime() const { return SecondsLeft(path_exp, InitTimePath); }

  // `master`: 0 the adept row, 1 the master row.
  bool HasPathCollected(int32_t master, int32_t level) const;
  bool HasFreeCollect(int32_t master) const;
  bool HasAdeptCollect() const { return HasFreeCollect(0); }
  bool HasMasterCollect() const { return HasMaster() && HasFreeCollect(1); }

 private:
  double _initTimeTower = 0;
};

struct TowerPerkData {
  RECORD(TowerPerkData);
  FIELD(keyword, Text);                    // a BonusesType name
  FIELD(value, float) = 0;

  ::BonusesType BonusesType() const { return enumOf(keyword, ::BonusesType::none); }
};
