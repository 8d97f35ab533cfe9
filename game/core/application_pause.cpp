#include "game/core/application_pause.h"

#include "engine/app/app.h"
#include "engine/ui/input.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(ApplicationPause);

void ApplicationPause::created() {
  SingletonComponent::created();
  app::paused.add(this, &ApplicationPause::SetApplicationPause);
  app::focused.add(this, [this](bool hasFocus) { SetApplicationPause(!hasFocus); });
}

void ApplicationPause::Initialization() { _startTime = gameClock.now(); }

void ApplicationPause::SetPause(bool state) {
  gameClock.scale = state ? 0 : 1;      // the speed of game time

  // A finger that is still down must not press anything when the game continues.
  input.cancelAll();
}

// Pauses the game when the player leaves it, and continues when he returns.
void ApplicationPause::SetApplicationPause(bool pause) {
  SetPause(pause);  // stops game time, or lets it run again
  SoundManager::Pause(pause);

  // gameClock.now() is the real time, which doesn't stop during the pause.
  if (pause) {
    _startTime = gameClock.now();
    return;
  }

  // After a long absence, the player's state may be outdated, so the game is loaded again.
  double secondsAway = gameClock.now() - _startTime;
  if (secondsAway > _delayReset) GameReset();
}

void ApplicationPause::GameReset() {
  ResetAction();
  ReloadAction();
}
