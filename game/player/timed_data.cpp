#include "game/player/timed_data.h"

#include <algorithm>
#include <cmath>

#include "engine/core/clock.h"
#include "game/config/files/global_setting_data.h"

DESCRIBE(EnergyData);
DESCRIBE(PremiumData);

namespace {
int SecondsPerPoint() { return GlobalSettingData::Instance()->energy_seconds_const(); }
}  // namespace

void EnergyData::InitTimer() { EngineTime = gameClock.real; }
uint64_t EnergyData::Limit() const { return static_cast<uint64_t>(std::max(limit, 0)); }

// Returns the present energy with its fraction: 4.5 if the next point is half regained.
float EnergyData::GetEnergyFloat() const {
  auto highest = static_cast<float>(limit);
  if (count >= highest) return count;  // awards can raise the energy above the limit, where it stays

  uint64_t countedAt = stamp;
  uint64_t sentAt = now;
  auto secondsUntilSent = static_cast<double>(sentAt - countedAt);
  double secondsSinceArrival = gameClock.real - EngineTime;
  double secondsSinceCount = secondsUntilSent + secondsSinceArrival;
  if (secondsSinceCount <= 0) return count;

  auto energy = static_cast<float>(count + secondsSinceCount / SecondsPerPoint());
  return std::min(energy, highest);
}

uint64_t EnergyData::GetEnergy() const {
  double wholePoints = std::floor(GetEnergyFloat());
  return static_cast<uint64_t>(std::clamp<double>(wholePoints, 0, INT32_MAX));
}

float EnergyData::GetExpNextEnegry() const {
  double energy = GetEnergyFloat();
  double missingShare = std::trunc(energy) - energy + 1;  // 0.75 if the energy is 4.25
  return static_cast<float>(missingShare * SecondsPerPoint());
}

void PremiumData::Init() {
  if (expire > 0) EngineTime = gameClock.real;

  // For players without premium, the server sends negative values.
  expire = std::max(expire, 0);
  ruby_amount = std::max<int64_t>(ruby_amount, 0);
}
