#include "game/ui/loading/curtain.h"

DESCRIBE_COMPONENT(Curtain);

// Where one flow ends and the next begins at once, it stays as it is.
void Curtain::Add(int holders) {
  bool wasHeld = IsHeld();
  _holders += holders;
  if (wasHeld == IsHeld()) return;
  if (!IsHeld()) {
    _until = gameClock.real;
    return Show(false, false);
  }
  bool isNew = gameClock.real > _until;
  if (isNew) _isSeen = false;
  if (isNew || !_wait.isRunning()) WaitAnew();
  Show(true, _isSeen);
}

void Curtain::WaitAnew() {
  _wait.stop();
  _wait = start(WaitLong());
}

Task<> Curtain::WaitLong() {
  co_await realSeconds(_awaitPanelDelay);
  if (!IsHeld()) co_return;
  _isSeen = true;
  Show(true, true);
}
