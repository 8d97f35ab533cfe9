// ApplicationPause stops the game while the player uses another app: game time stands still, and the music
// pauses. If the player returns after several minutes, the game signs in again and reloads the player's state.
#pragma once
#include "engine/core/action.h"
#include "game/core/singleton_component.h"

class ApplicationPause : public SingletonComponent<ApplicationPause> {
 public:
  COMPONENT(ApplicationPause, Component);

  // Call this whenever the game loads the player's state. If the device later reports that the player returns,
  // without having reported that the player left, the absence is counted from this time.
  void Initialization();

  // Stops game time (true), or lets it run again. The music isn't affected. Call this for example while a
  // full-screen advertisement is shown. SetPause() does the same.
  static void Pause(bool state) { Instance().SetPause(state); }
  void SetPause(bool state);

  // The device's events call this: with true when the player leaves the game, and with false when he returns.
  void SetApplicationPause(bool pause);

  // Signs in again and reloads the player's state. The player then sees the home page.
  void GameReset();
  static inline Action<> ResetAction;    // called first: battles end, and stale data is dropped
  static inline Action<> ReloadAction;   // called second: MainController signs in again

  void created() override;

 private:
  FIELD(_delayReset, float) = 500;       // in seconds; a longer absence ends with GameReset()
  double _startTime = 0;                 // when the player left the game, or when the game was loaded last
};
