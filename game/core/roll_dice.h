// Random numbers for visual effects, and for random delays before requests. They never decide what the player
// wins or loses: the server does that.
#pragma once
#include <random>

#include "engine/core/clock.h"

// Returns a random number from 0 to `below` - 1. The first call seeds the generator by the wall clock. Tests set that
// clock, so they get the same numbers in every run.
inline int RollDice(int below) {
  static std::mt19937 generator(static_cast<unsigned>(gameClock.wall()));
  std::uniform_int_distribution distribution(0, below - 1);
  return distribution(generator);
}
