// Splits seconds into days, hours, minutes and seconds: 90061 seconds are 1 day, 1 hour, 1 minute and 1 second.
#pragma once
#include <cstdint>

struct TimeParts {
  int64_t days, hours, minutes, seconds;

  explicit TimeParts(double totalSeconds) : TimeParts(static_cast<int64_t>(totalSeconds)) {}
  explicit TimeParts(int64_t totalSeconds)
      : days(totalSeconds / 86400),
        hours(totalSeconds / 3600 % 24),
        minutes(totalSeconds / 60 % 60),
        seconds(totalSeconds % 60) {}
};
