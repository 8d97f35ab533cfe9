// Chance on the client: only for looks and for spreading requests over time, never for an outcome.
#pragma once
#include <random>

#include "engine/core/clock.h"

// From 0 to `below` - 1. Seeded by the clock: where that is driven by hand, every run looks the same.
inline int RollDice(int below) {
  static std::mt19937 dice(static_cast<unsigned>(gameClock.wall()));
  return std::uniform_int_distribution(0, below - 1)(dice);
}
