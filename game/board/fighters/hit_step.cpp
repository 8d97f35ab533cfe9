#include "game/board/fighters/hit_step.h"

#include <algorithm>

void HitStep::DeltaVars::CalculateDelta(int index, int count) {
  int skipped = std::max(indexOverkill - 1, 0);
  int sharing = std::max(count - skipped, 1);
  uint64_t share = _val / sharing;
  _delta = index - skipped < sharing ? share : _val - share * (sharing - 1);
}
