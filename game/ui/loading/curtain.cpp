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
  if (!FollowsInSameFrame()) {
    _isSeen = false;
    RestartDelay();
  }
  UpdatePanels();
}

void Curtain::End() {
  _endTime = gameClock.real;
  UpdatePanels();
}

// Called when the curtain is needed for a loading. Returns whether an earlier loading has ended in the same frame.
// If so, the curtain doesn't start anew, which would make it flicker: it stays visible, or its delay keeps running.
bool Curtain::FollowsInSameFrame() const {
  bool hasEndedInThisFrame = _endTime == gameClock.real;
  bool isDelayRunning = _delay.isRunning();
  return hasEndedInThisFrame && (_isSeen || isDelayRunning);
}

void Curtain::RestartDelay() {
  _delay.stop();
  _delay = start(ShowAfterDelay());
}

Task<> Curtain::ShowAfterDelay() {
  co_await realSeconds(_awaitPanelDelay);
  if (!IsHeld()) co_return;

  _isSeen = true;
  UpdatePanels();
}
