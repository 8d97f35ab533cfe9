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

float EnergyData::GetEnergyFloat() const {
  auto cap = static_cast<float>(limit);
  if (count >= cap) return count;
  auto elapsed = static_cast<double>(now - stamp) + (gameClock.real - EngineTime);
  if (elapsed <= 0) return count;
  auto energy = static_cast<float>(count + elapsed / SecondsPerPoint());
  return std::min(energy, cap);
}

uint64_t EnergyData::GetEnergy() const {
  return static_cast<uint64_t>(std::clamp<double>(std::floor(GetEnergyFloat()), 0, INT32_MAX));
}

float EnergyData::GetExpNextEnegry() const {
  double energy = GetEnergyFloat();
  return static_cast<float>((std::trunc(energy) - energy + 1) * SecondsPerPoint());
}

// Negative amounts come from accounts without premium.
void PremiumData::Init() {
  if (expire > 0) EngineTime = gameClock.real;
  expire = std::max(expire, 0);
  ruby_amount = std::max<int64_t>(ruby_amount, 0);
}
