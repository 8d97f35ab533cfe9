// The map ("the bay"): the player's mines, and the activities that appear for a while.
//
//   auto mine = main.GetGmDatumById(placeId);       // null if the player has no mine there
//   if (mine && mine->IsFull()) …                   // it produces no more coins until the player collects them
#pragma once
#include "engine/core/decimal.h"
#include "game/core/enums.h"
#include "game/player/timed_data.h"

// The map place `main_baza`, which is the player's main base. The screen calls it "Home Pier".
constexpr int homePier = 1;
constexpr int32_t highestMineLevel = 10;  // of a mine and of its storage

// A mine that the player owns on the global map ("gm"). It produces coins until its storage is full.
struct GmDatum {
  RECORD(GmDatum);
  FIELD(glo_id, int32_t) = 0;           // the id of its place on the map
  FIELD(amount, uint64_t) = 0;          // the coins that were stored when the record arrived
  FIELD(capacity, uint64_t) = 0;
  FIELD(am_sec, double) = 0;            // the amount of coins that the mine produces in a second
  FIELD(upgrade_c_mine, uint64_t) = 0;  // the price of the next upgrade of the mine, in coins
  FIELD(upgrade_c_cap, uint64_t) = 0;   // the price of the next upgrade of the storage
  FIELD(mine_upg_lvl, int32_t) = 0;
  FIELD(capacity_upg_lvl, int32_t) = 0;
  FIELD(capacity_next, uint64_t) = 0;   // the values after the next upgrades
  FIELD(am_sec_next, double) = 0;

  double EngineTime = 0;  // when the record arrived, by gameClock.real

  void Init();
  bool IsAllowMineUpgrade() const { return mine_upg_lvl < highestMineLevel && am_sec > 0; }
  bool IsAllowStorageUpgrade() const { return capacity_upg_lvl >= 0 && capacity_upg_lvl < highestMineLevel; }
  bool IsFull() const { return GetExpTime() <= 0; }
  // Returns the seconds until the mine's storage is full. The result is 0 or negative if the storage is full
  // already.
  int32_t GetExpTime() const;
  // Returns the coins that the mine has produced until now. The result can be larger than `capacity`, so the
  // caller has to limit it.
  Decimal GetAmount() const;
};

// An activity: an opponent who appears at a place of the map and disappears again after some time.
struct TimeActivity {
  RECORD(TimeActivity);
  FIELD(glo_id, int32_t) = 0;        // the id of its place on the map
  FIELD(type_, Text);                // the name of a MapIconType
  FIELD(level, int32_t) = 0;         // the level of the opponent; the player must have reached it to fight
  FIELD(exp_time, int32_t) = 0;      // seconds until it goes
  FIELD(uniq_id, Text);              // a new id for each time that the activity appears
  FIELD(restart_time, int32_t) = 0;  // seconds until the next activity appears here
  FIELD(next_type, Text);            // the MapIconType of the next one

  double EngineTime = 0;  // when the record arrived, by gameClock.real

  void Init();
  ::MapIconType MapIconType() const { return enumOf(type_, ::MapIconType::none); }
  ::MapIconType MapNextType() const { return enumOf(next_type, ::MapIconType::none); }
  ::ChestType ChestType() const { return enumOfNameOrNumber(type_, ::ChestType::none); }  // the reward for a win
  int32_t GetExpTime() const { return SecondsLeft(exp_time, EngineTime); }
  int32_t GetNextTime() const { return SecondsLeft(restart_time, EngineTime); }
};

// Starts the countdowns of mines and activities that have just arrived from the server. Also removes activities
// of an unknown type, which only a newer version of the game can show.
void InitMapRecords(const List<Ptr<GmDatum>>& mines, List<Ptr<TimeActivity>>& activities);
