// Something that begins again and again in the same time. It is used for events, duels and visitors on the map.
//
//   Rhythm{daySeconds}.start(now)                   the last midnight
#pragma once
#include <cstdint>

struct Rhythm {
  int64_t length;                          // seconds from one beginning to the next
  int64_t first = 0;                       // the date of the beginning with the number 0

  int64_t number(int64_t now) const { return (now - first) / length; }
  int64_t start(int64_t now) const { return first + number(now) * length; }          // the last beginning
  int64_t next(int64_t now) const { return start(now) + length; }
};
