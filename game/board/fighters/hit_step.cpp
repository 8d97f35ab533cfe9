#include "game/board/fighters/hit_step.h"

#include <algorithm>

void HitStep::DeltaVars::CalculateDelta(int index, int count) {
  // The total `_val` is divided among the hit `indexOverkill` and those after it. The hits before it get nothing.
  int skippedHits = std::max(indexOverkill - 1, 0);
  int countedHits = std::max(count - skippedHits, 1);
  int number = index - skippedHits;

  // Each hit gets an equal part, rounded down. The last hit gets what remains.
  bool isLast = countedHits == 1 || number >= countedHits;
  _delta = isLast ? _left : std::min(_val / countedHits, _left);
  _left -= _delta;
}
