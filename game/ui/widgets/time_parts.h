// A span of time as people count it.
#pragma once
#include <cstdint>

struct TimeParts {
  int64_t days, hours, minutes, seconds;

  explicit TimeParts(double span) : TimeParts(static_cast<int64_t>(span)) {}
  explicit TimeParts(int64_t span)
      : days(span / 86400), hours(span / 3600 % 24), minutes(span / 60 % 60), seconds(span % 60) {}
};
