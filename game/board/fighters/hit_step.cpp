#include "game/board/fighters/hit_step.h"

#include <algorithm>

// Calculates which part of the total this hit gets. If `indexOverkill` isn't 0, it is the number of the first hit
// that gets a part. Example: an attack has 4 hits, the total is 10, and `indexOverkill` is 2. Then this function is
// only called for the hits 2, 3 and 4, which get 3, 3 and 4.
void DeltaVars::CalculateDelta(int index, int count) {
  int hitsBefore = std::max(indexOverkill - 1, 0);
  int sharingHits = std::max(count - hitsBefore, 1);
  int number = index - hitsBefore;  // the position of this hit among the sharing ones, from 1

  // Each hit gets an equal part of the total, rounded down, and the last hit gets what remains. If there is only
  // one hit, it gets everything, whatever its index.
  bool isLast = sharingHits == 1 || number >= sharingHits;
  _delta = isLast ? _left : std::min(_val / sharingHits, _left);
  _left -= _delta;
}
