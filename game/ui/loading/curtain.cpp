#include "game/ui/loading/curtain.h"

DESCRIBE_COMPONENT(Curtain);

// Where one flow ends and the next begins at once, it stays as it is.
void Curtain::Add(int holders) {
  bool wasHeld = IsHeld();
  _holders += holders;
  if (wasHeld == IsHeld()) return;
  stopRoutines();
  if (!IsHeld()) {
    _until = gameClock.real;
    return Show(false, false);
  }
  if (gameClock.real > _until) {
    _since = gameClock.real;
    _isSeen = false;
  }
  Show(true, _isSeen);
  if (!_isSeen) start(WaitLong(_since + _awaitPanelDelay));
}

Task<> Curtain::WaitLong(double end) {
  co_await realSeconds(end - gameClock.now());
  if (!IsNews()) co_return;
  _isSeen = true;
  Show(true, true);
}
