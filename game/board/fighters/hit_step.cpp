#include "game/board/fighters/hit_step.h"

#include <algorithm>

void HitStep::DeltaVars::CalculateDelta(int index, int count) {
  int hitsWithoutShare = std::max(indexOverkill - 1, 0);
  int hitsWithShare = std::max(count - hitsWithoutShare, 1);
  int number = index - hitsWithoutShare;  // the position of this hit among those with a share

  bool isLast = hitsWithShare == 1 || number >= hitsWithShare;
  _delta = isLast ? _left : std::min(_val / hitsWithShare, _left);
  _left -= _delta;
}
