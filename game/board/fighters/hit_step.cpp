#include "game/board/fighters/hit_step.h"

#include <algorithm>

// The total `_val` is divided among the hit `indexOverkill` and those after it. The hits before it get nothing.
// Example: if `indexOverkill` is 2 and there are 4 hits, a total of 10 is divided among the hits 2, 3 and 4. They
// get 3, 3 and 4.
void HitStep::DeltaVars::CalculateDelta(int index, int count) {
  int skippedHits = std::max(indexOverkill - 1, 0);
  int countedHits = std::max(count - skippedHits, 1);
  int number = index - skippedHits;  // the position of this hit among the counted ones, from 1

  // Each hit gets an equal part of the total, rounded down. The last hit gets what remains.
  bool isLast = countedHits == 1 || number >= countedHits;
  _delta = isLast ? _left : std::min(_val / countedHits, _left);
  _left -= _delta;
}
