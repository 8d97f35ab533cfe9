/*
 * A popup starts inactive, and its shown time counts from the latest OnShow.
 */
#include "game/shell/popup.h"

DESCRIBE_COMPONENT(Popup);

void Popup::Close() {
  if (isAlive()) CloseAction(this);
}

// Rounds to the nearest second: 2.6 gives 3.
int Popup::GetShownSecond() const { return static_cast<int>(std::nearbyint(gameClock.now() - _startShowTime)); }

void Popup::OnCreate() { object().setActive(false); }

void Popup::OnShow() { _startShowTime = gameClock.now(); }
