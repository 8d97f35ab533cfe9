// Marks rewards as collected, for the battle pass and for the tower path.
#pragma once
#include <algorithm>

#include "engine/core/base.h"

// No battle pass and no tower path has more levels. This limits the loop below, in case the server sends an absurd
// number.
constexpr int32_t mostLevels = 1000;

// Adds all levels from 0 to `highest` that are missing in `collected`.
inline void CollectUpTo(List<int32_t>& collected, int32_t highest) {
  int32_t lastLevel = std::min(highest, mostLevels);
  for (int32_t level = 0; level <= lastLevel; ++level)
    if (!collected.has(level)) collected.push_back(level);
}
