#include "game/board/fighters/hit_step.h"

#include <algorithm>

void HitStep::DeltaVars::CalculateDelta(int index, int count) {
  int skipped = std::max(indexOverkill - 1, 0);
  int sharing = std::max(count - skipped, 1);
  bool isLast = sharing == 1 || index - skipped >= sharing;
  _delta = isLast ? _left : std::min(_val / sharing, _left);
  _left -= _delta;
}
