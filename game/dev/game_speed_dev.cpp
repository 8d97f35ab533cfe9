/*
 * Presses multiply the shared clock's scale, so three presses up from 1 give 8.
 */
#include "game/dev/game_speed_dev.h"

#include "game/core/const.h"

DESCRIBE_COMPONENT(GameSpeedDev);

void GameSpeedDev::created() {
  object().setActive(Const::is_dev);
  if (!Const::is_dev) return;
  _upButton->onClick.set([] { gameClock.scale *= 2; });
  _downButton->onClick.set([] { gameClock.scale /= 2; });
}
