// The player's mines and the timed activities of the global map.
#pragma once
#include "engine/core/decimal.h"
#include "game/core/enums.h"
#include "game/player/timed_data.h"

constexpr int homePier = 1;                // its place on the map
constexpr int32_t highestMineLevel = 10;

// A mine with its storage.
struct GmDatum {
  RECORD(GmDatum);
  FIELD(glo_id, int32_t) = 0;
  FIELD(amount, uint64_t) = 0;             // coins stored when the server answered
  FIELD(capacity, uint64_t) = 0;
  FIELD(am_sec, double) = 0;               // coins per second
  FIELD(upgrade_c_mine, uint64_t) = 0;
  FIELD(upgrade_c_cap, uint64_t) = 0;
  FIELD(mine_upg_lvl, int32_t) = 0;
  FIELD(capacity_upg_lvl, int32_t) = 0;
  FIELD(capacity_next, uint64_t) = 0;
  FIELD(am_sec_next, double) = 0;

  double EngineTime = 0;

  void Init();
  bool IsAllowMineUpgrade() const { return mine_upg_lvl < highestMineLevel && am_sec > 0; }
  bool IsAllowStorageUpgrade() const { return capacity_upg_lvl >= 0 && capacity_upg_lvl < highestMineLevel; }
  bool IsFull() const { return GetExpTime() <= 0; }
  int32_t GetExpTime() const;              // seconds until it is full
  Decimal GetAmount() const;               // coins stored by now; may exceed the capacity
};

struct TimeActivity {
  RECORD(TimeActivity);
  FIELD(glo_id, int32_t) = 0;
  FIELD(type_, Text);                      // a MapIconType name
  FIELD(level, int32_t) = 0;
  FIELD(exp_time, int32_t) = 0;
  FIELD(uniq_id, Text);
  FIELD(restart_time, int32_t) = 0;        // seconds until the next one starts here
  FIELD(next_type, Text);

  double EngineTime = 0;

  void Init();
  ::MapIconType MapIconType() const { return enumOf(type_, ::MapIconType::none); }
  ::MapIconType MapNextType() const { return enumOf(next_type, ::MapIconType::none); }
  ::ChestType ChestType() const { return enumOfNameOrNumber(type_, ::ChestType::none); }
  int32_t GetExpTime() const { return SecondsLeft(exp_time, EngineTime); }
  int32_t GetNextTime() const { return SecondsLeft(restart_time, EngineTime); }
};

// As they come from the server: their clocks start now, and activities of an unknown kind are dropped.
void InitMapRecords(const List<Ptr<GmDatum>>& mines, List<Ptr<TimeActivity>>& activities);
