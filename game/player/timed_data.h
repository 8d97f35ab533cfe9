// The player's energy and premium time. Both change with the time, without a new answer from the server.
//
// The server sends the values at the time of its answer. Each record also stores when it arrived (`EngineTime`).
// So its getters can compute the current values.
//
//   uint64_t energy = main.energy ? main.energy->GetEnergy() : 0;     // both records may be null
//   bool hasPremium = main.premium && main.premium->HasPremium();
#pragma once
#include "engine/core/type.h"
#include "game/core/countdown.h"

// The player's energy. Battles cost energy, and the player regains it point by point, up to `limit`.
struct EnergyData {
  RECORD(EnergyData);
  FIELD(count, float) = 0;      // the energy at the time `stamp`; may be above the limit
  FIELD(limit, int32_t) = 0;
  FIELD(stamp, uint64_t) = 0;   // when the energy was `count`, in seconds by the server's clock
  FIELD(now, uint64_t) = 0;     // when the server sent this record, by the same clock
  FIELD(ads_cnt, int32_t) = 0;  // videos that the player has watched for energy today

  double EngineTime = 0;  // when the record arrived, by gameClock.real

  // Stores the time at which the record arrived. Call it once for each new record.
  void InitTimer();

  uint64_t Limit() const;          // `limit`, but never below 0
  float GetEnergyFloat() const;
  uint64_t GetEnergy() const;      // whole points
  float GetExpNextEnegry() const;  // seconds until the next whole point
};

// The player's premium time ("Fair Wind").
struct PremiumData {
  RECORD(PremiumData);
  FIELD(expire, int32_t) = 0;          // seconds that were left when the record arrived
  FIELD(ruby_amount, int64_t) = 0;     // rubies that wait in the ruby mine
  FIELD(revive_day_cnt, int32_t) = 0;  // how often premium has revived the player today
  FIELD(chest_day_cnt, int32_t) = 0;   // premium chests opened today

  double EngineTime = 0;  // when the record arrived, by gameClock.real

  // Starts the countdown. Call it when the record has arrived, and after every change of `expire`.
  void Init();

  int32_t GetExpTime() const { return SecondsLeft(expire, EngineTime); }
  bool HasPremium() const { return GetExpTime() > 0; }
};
