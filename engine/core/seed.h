// Seeds for random effects that are only seen, such as sparks.
#pragma once
#include <random>

// Returns another number at each call. Only the first one comes from the system, which would be too slow for all.
inline uint32_t newRandomSeed() {
  static std::mt19937 seeds{std::random_device()()};
  return static_cast<uint32_t>(seeds());
}
