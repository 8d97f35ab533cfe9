/*
 * Adds two offsets, time zone and epoch, to the wall clock.
 */
#include "game/core/local_time.h"

#include <ctime>

#include "engine/core/clock.h"

namespace {
// 719162 days of 86400 seconds.
constexpr double secondsFromYearOneTo1970 = 62135596800.0;
}

double LocalSeconds() {
  double secondsSince1970 = gameClock.wall();

  auto wholeSeconds = static_cast<time_t>(secondsSince1970);
  tm localTime{};
  localtime_r(&wholeSeconds, &localTime);
  // Seconds east of UTC, daylight saving included: 7200 for UTC+2.
  auto timeZoneOffset = static_cast<double>(localTime.tm_gmtoff);

  return secondsSince1970 + timeZoneOffset + secondsFromYearOneTo1970;
}
