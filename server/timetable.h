// Calculates the dates of things that are repeated at a fixed interval, such as events, duels and visitors on the
// map.
//
//   Rhythm everyDay{daySeconds};
//   everyDay.start(now)                             the last midnight
//   everyDay.next(now)                              the next midnight
#pragma once
#include <cstdint>

struct Rhythm {
  int64_t length;                          // the interval in seconds
  int64_t first = 0;                       // a date at which an interval begins; this interval has the number 0

  int64_t number(int64_t now) const { return (now - first) / length; }
  int64_t start(int64_t now) const { return first + number(now) * length; }          // of the present interval
  int64_t next(int64_t now) const { return start(now) + length; }                    // the start of the next one
};
