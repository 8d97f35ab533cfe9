#include "game/board/fighters/hit_step.h"

#include <algorithm>

// Calculates how much of the total this hit gets. The hits before number `indexOverkill` get nothing. Example:
// with `indexOverkill` 2, the hits 2, 3 and 4 get 3, 3 and 4 of a total of 10.
void DeltaVars::CalculateDelta(int index, int count) {
  int skippedHits = std::max(indexOverkill - 1, 0);
  int countedHits = std::max(count - skippedHits, 1);
  int number = index - skippedHits;  // the position of this hit among the counted ones, from 1

  // Each hit gets an equal part of the total, rounded down. The last hit gets what remains.
  bool isLast = countedHits == 1 || number >= countedHits;
  _delta = isLast ? _left : std::min(_val / countedHits, _left);
  _left -= _delta;
}
