#include "game/ui/loading/curtain.h"

DESCRIBE_COMPONENT(Curtain);

// Starts the curtain with its first Hold, and ends it with the last one.
void Curtain::Add(int holders) {
  bool wasHeld = IsHeld();
  _holders += holders;
  if (wasHeld == IsHeld()) return;

  if (IsHeld()) Begin();
  else End();
}

// Blocks the touches. The curtain becomes visible after half a second.
void Curtain::Begin() {
  // If the curtain has ended in this same frame, it goes on as if there were no gap. Otherwise it would flicker.
  // `_wait` may still be running, because End() doesn't stop it.
  bool isSameFrame = gameClock.real <= _lastEnd;
  bool goesOn = isSameFrame && (_isSeen || _wait.isRunning());
  if (!goesOn) {
    _isSeen = false;
    WaitAnew();
  }

  Show(/*isHeld=*/true, _isSeen);
}

void Curtain::End() {
  _lastEnd = gameClock.real;
  Show(/*isHeld=*/false, /*isSeen=*/false);
}

void Curtain::WaitAnew() {
  _wait.stop();
  _wait = start(ShowAfterDelay());
}

Task<> Curtain::ShowAfterDelay() {
  co_await realSeconds(_awaitPanelDelay);
  if (!IsHeld()) co_return;

  _isSeen = true;
  Show(/*isHeld=*/true, /*isSeen=*/true);
}
