#include "game/core/local_time.h"

#include <ctime>

#include "engine/core/clock.h"

namespace {
constexpr double secondsFromYearOneTo1970 = 62135596800.0;
}

double LocalSeconds() {
  double now = gameClock.wall();
  auto whole = static_cast<time_t>(now);
  tm local{};
  localtime_r(&whole, &local);
  return now + static_cast<double>(local.tm_gmtoff) + secondsFromYearOneTo1970;
}
