// What is on in the harbour, by the clock alone: events, the season pass, the calendar, the lens.
#pragma once
#include "game/player/tower_data.h"

// Something that comes back every `length` seconds, counted from `first`.
struct Rhythm {
  int64_t length, first = 0;

  int64_t number(int64_t now) const { return (now - first) / length; }
  int64_t start(int64_t now) const { return first + number(now) * length; }
  int64_t next(int64_t now) const { return start(now) + length; }
};

// 0 to 5, in the order of TowerType. On Sundays it is the one that the player has picked.
size_t todaysLens(const TowerData& tower);
