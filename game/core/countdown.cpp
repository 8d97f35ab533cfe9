#include "game/core/countdown.h"

#include <algorithm>
#include <cmath>

#include "engine/core/clock.h"

int32_t WholeSeconds(double seconds) {
  return static_cast<int32_t>(std::clamp<double>(std::nearbyint(seconds), INT32_MIN, INT32_MAX));
}

int32_t SecondsLeft(int64_t seconds, double stamp) {
  return static_cast<int32_t>(
      std::clamp<int64_t>(seconds - WholeSeconds(gameClock.real - stamp), INT32_MIN, INT32_MAX));
}
