#include "game/player/booster.h"

DESCRIBE(Booster);

void Booster::Use() {
  if (count > 0) --count;
}

void Booster::AddCount(int32_t add) {
  count += add;
  ChangeCount(count);
}
