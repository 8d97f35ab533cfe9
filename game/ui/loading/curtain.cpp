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

void Curtain::Begin() {
  // If one Hold ends and the next one begins in the same frame, the curtain stays visible. If it started again,
  // it would disappear for half a second.
  bool isContinued = gameClock.real <= _lastEnd;
  if (!isContinued) _isSeen = false;

  // A visible curtain has nothing to wait for. An invisible one continues its half second, if that isn't over.
  bool isStillWaiting = isContinued && _wait.isRunning();
  if (!_isSeen && !isStillWaiting) WaitAnew();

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
