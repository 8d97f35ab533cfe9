#include "game/board/fighters/hit_step.h"

#include <algorithm>

// Calculates how much of the total this hit gets. If `indexOverkill` is set, this is only called from that hit on, and
// only these hits share the total. Example: with `indexOverkill` 2, the hits 2, 3 and 4 get 3, 3 and 4 of 10.
void DeltaVars::CalculateDelta(int index, int count) {
  int hitsBefore = std::max(indexOverkill - 1, 0);
  int sharingHits = std::max(count - hitsBefore, 1);
  int number = index - hitsBefore;  // the position of this hit among the sharing ones, from 1

  // Each hit gets an equal part of the total, rounded down. The last hit gets what remains. So does a single one, whose
  // index can also be 0: see MultyAttack.
  bool isLast = sharingHits == 1 || number >= sharingHits;
  _delta = isLast ? _left : std::min(_val / sharingHits, _left);
  _left -= _delta;
}
