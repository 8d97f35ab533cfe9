// ApplicationPause stops the game while the player uses another app: game time stands still, and the music
// pauses. If the player returns after several minutes, the game signs in again and reloads the player's state.
#pragma once
#include "engine/core/action.h"
#include "game/core/singleton_component.h"

class ApplicationPause : public SingletonComponent<ApplicationPause> {
 public:
  COMPONENT(ApplicationPause, Component);

  // Stores the present time. Call this whenever the game has loaded the player's state. Some devices report that
  // the player returns to the game, but not when he has left it. The stored time then counts as the beginning of
  // his absence.
  void Initialization();

  // Stops the game time (true) or lets it run again (false). The music goes on. Call this for example while a
  // full-screen advertisement is shown.
  static void Pause(bool state) { Instance().SetPause(state); }
  void SetPause(bool state);

  // Signs in again, reloads the player's state, and shows the home page. To do this, calls ResetAction and then
  // ReloadAction.
  void GameReset();
  static inline Action<> ResetAction;  // battles end, and stale data is dropped
  static inline Action<> ReloadAction;  // MainController signs in again

  // Stops the game time and the music when the player leaves the game (true), and continues them when he returns
  // (false). After a long absence, also calls GameReset(). The device's events call this.
  void SetApplicationPause(bool pause);

  void created() override;

 private:
  FIELD(_delayReset, float) = 500;  // in seconds; a longer absence ends with GameReset()
  double _startTime = 0;  // when the player left the game, or when the game was loaded last, by gameClock.now()
};
