// Marks rewards as collected, for the battle pass and for the tower path.
#pragma once
#include <algorithm>

#include "engine/core/base.h"

// CollectUpTo() stops at this level, in case the server sends a wrong number such as 2000000000. No battle pass or
// tower path has so many levels.
constexpr int32_t mostLevels = 1000;

// Marks the rewards of all levels from 0 to `highest` as collected, by adding the missing levels to `collected`.
inline void CollectUpTo(List<int32_t>& collected, int32_t highest) {
  int32_t lastLevel = std::min(highest, mostLevels);
  for (int32_t level = 0; level <= lastLevel; ++level)
    if (!collected.has(level)) collected.push_back(level);
}
