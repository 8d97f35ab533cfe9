// What runs down or fills up by itself. The server sends seconds left at the moment of its answer; a record remembers the
// clock of that moment, and what is left is computed whenever somebody asks.
#pragma once
#include "engine/core/type.h"

// The seconds left of `seconds` that were sent at `stamp`; 0 or less when the time has run out.
int32_t SecondsLeft(int64_t seconds, double stamp);
// Rounded, halves to the even neighbour; what doesn't fit gives the nearest number that does.
int32_t WholeSeconds(double seconds);

// Energy and how it regenerates.
struct EnergyData {
  RECORD(EnergyData);
  FIELD(count, float) = 0;                 // points at the server's time `stamp`
  FIELD(limit, int32_t) = 0;               // regenerates up to here
  FIELD(stamp, uint64_t) = 0;
  FIELD(now, uint64_t) = 0;                // the server's time when it answered
  FIELD(ads_cnt, int32_t) = 0;

  double EngineTime = 0;

  void InitTimer();
  uint64_t Limit() const;
  float GetEnergyFloat() const;
  uint64_t GetEnergy() const;
  float GetExpNextEnegry() const;          // seconds until the next whole point
};

// Premium as the server reports it.
struct PremiumData {
  RECORD(PremiumData);
  FIELD(expire, int32_t) = 0;              // seconds
  FIELD(ruby_amount, int64_t) = 0;         // gathered by the premium ruby mine
  FIELD(revive_day_cnt, int32_t) = 0;
  FIELD(chest_day_cnt, int32_t) = 0;

  double EngineTime = 0;

  void Init();
  int32_t GetExpTime() const { return SecondsLeft(expire, EngineTime); }
  bool HasPremium() const { return GetExpTime() > 0; }
};
