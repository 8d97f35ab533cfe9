// Random numbers for looks, and for spreading requests over time. The server decides everything that
// the player can win or lose.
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
