// What is on in the game, by the clock alone: events and the season pass.
#pragma once
#include <cstdint>

// Something that comes back every `length` seconds, counted from `first`.
struct Rhythm {
  int64_t length, first = 0;

  int64_t number(int64_t now) const { return (now - first) / length; }
  int64_t start(int64_t now) const { return first + number(now) * length; }
  int64_t next(int64_t now) const { return start(now) + length; }
};
