// The levels of the pass or of the tower's tower path whose prizes the player has taken.
#pragma once
#include <algorithm>

#include "engine/core/base.h"

// No pass and no tower path have more, whatever number a server sends.
constexpr int32_t mostLevels = 1000;

inline void CollectUpTo(List<int32_t>& collected, int32_t highest) {
  for (int32_t level = 0; level <= std::min(highest, mostLevels); ++level)
    if (!collected.has(level)) collected.push_back(level);
}
