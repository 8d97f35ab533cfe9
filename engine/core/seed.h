// For chance that only shows, such as sparks. Asking the system each time would take longer than all else.
#pragma once
#include <random>

inline uint32_t freshSeed() {
  static std::mt19937 seeds{std::random_device()()};
  return static_cast<uint32_t>(seeds());
}
