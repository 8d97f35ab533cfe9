// What runs down or fills up by itself: energy and premium.
#pragma once
#include "engine/core/type.h"
#include "game/core/countdown.h"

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
