// Chance on the client: only for looks and for spreading requests over time, never for an outcome.
#pragma once
#include <random>

// From 0 to `below` - 1.
inline int RollDice(int below) {
  static std::mt19937 dice(std::random_device{}());
  return std::uniform_int_distribution(0, below - 1)(dice);
}
