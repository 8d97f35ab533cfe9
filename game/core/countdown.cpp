/*
 * Computes what remains of a countdown from the local time since its arrival, clamped to int32_t.
 */
#include "game/core/countdown.h"

#include <algorithm>
#include <cmath>

#include "engine/core/clock.h"

int32_t WholeSeconds(double seconds) {
  double rounded = std::nearbyint(seconds);
  return static_cast<int32_t>(std::clamp<double>(rounded, INT32_MIN, INT32_MAX));
}

int32_t SecondsLeft(int64_t sentSeconds, double arrival) {
  int32_t elapsed = WholeSeconds(gameClock.real - arrival);
  // With 60 sent and 2.6 seconds elapsed, 57 remain.
  int64_t left = sentSeconds - elapsed;
  return static_cast<int32_t>(std::clamp<int64_t>(left, INT32_MIN, INT32_MAX));
}
