// ApplicationPause stops the game while the player uses another app: game time stands still, and the music
// pauses. If the player returns after several minutes, the game signs in again and reloads the player's state.
#pragma once
#include "engine/core/action.h"
#include "game/core/singleton_component.h"

class ApplicationPause : public SingletonComponent<ApplicationPause> {
 public:
  COMPONENT(ApplicationPause, Component);

  // Starts to count how long the player is away. Call this whenever the game loads the player's state, because
  // some devices don't report that the player leaves, but only that he returns.
  void Initialization();

  // Stops the game time (true) or lets it run again (false). The music goes on. Call this for example while a
  // full-screen advertisement is shown.
  static void Pause(bool state) { Instance().SetPause(state); }

  // Signs in again and reloads the player's state. The player then sees the home page. Calls ResetAction and then
  // ReloadAction.
  void GameReset();
  static inline Action<> ResetAction;  // battles end, and stale data is dropped
  static inline Action<> ReloadAction;  // MainController signs in again

  // The device's events call this: with true when the player leaves the game, and with false when he returns.
  void SetApplicationPause(bool pause);
  void SetPause(bool state);  // see Pause()

  void created() override;

 private:
  FIELD(_delayReset, float) = 500;  // in seconds; a longer absence ends with GameReset()
  double _startTime = 0;  // when the player left the game, or when the game was loaded last, by gameClock.now()
};
