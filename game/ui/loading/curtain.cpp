#include "game/ui/loading/curtain.h"

DESCRIBE_COMPONENT(Curtain);

// Counts the objects that hold the curtain. The curtain blocks touches while there is at least one.
void Curtain::Add(int change) {
  bool wasHeld = IsHeld();
  _holders += change;
  if (wasHeld == IsHeld()) return;

  if (IsHeld()) Begin();
  else End();
}

// Blocks the touches. The curtain becomes visible after half a second.
void Curtain::Begin() {
  // If the curtain has ended earlier in this frame, it continues as if it hadn't ended. Otherwise it would flicker.
  // `_wait` may still be running, because End() doesn't stop it.
  bool isSameFrame = gameClock.real <= _lastEnd;
  bool goesOn = isSameFrame && (_isSeen || _wait.isRunning());
  if (!goesOn) {
    _isSeen = false;
    RestartDelay();
  }

  Show(/*isHeld=*/true, _isSeen);
}

void Curtain::End() {
  _lastEnd = gameClock.real;
  Show(/*isHeld=*/false, /*isSeen=*/false);
}

void Curtain::RestartDelay() {
  _wait.stop();
  _wait = start(ShowAfterDelay());
}

Task<> Curtain::ShowAfterDelay() {
  co_await realSeconds(_awaitPanelDelay);
  if (!IsHeld()) co_return;

  _isSeen = true;
  Show(/*isHeld=*/true, /*isSeen=*/true);
}
