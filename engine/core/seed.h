// Seeds for the random numbers of visual effects, such as sparks.
#pragma once
#include <random>

// Returns another number at each call. std::random_device is slow, so it only provides the first seed of the series.
inline uint32_t newRandomSeed() {
  static std::mt19937 seeds{std::random_device()()};
  return static_cast<uint32_t>(seeds());
}
