// ApplicationPause stops the game while the player uses another app: game time stands still, and the music pauses. If
// he was away for several minutes, the game signs in again and loads his state anew when he returns.
#pragma once
#include "engine/core/action.h"
#include "game/core/singleton_component.h"

class ApplicationPause : public SingletonComponent<ApplicationPause> {
 public:
  COMPONENT(ApplicationPause, Component);

  // Call this whenever the player's state has been loaded. An absence is counted from here, or from when it began.
  void Initialization();

  // Stops game time (true), or lets it run again. A full-screen advertisement does this. The music isn't affected.
  static void Pause(bool state) { Instance().SetPause(state); }
  void SetPause(bool state);

  // Called when the player leaves the game (true), and when he returns.
  void SetApplicationPause(bool pause);

  // Loads everything again. The player then sees the home page.
  void GameReset();
  static inline Action<> ResetAction;    // called first: battles end, and stale data is dropped
  static inline Action<> ReloadAction;   // called second: MainController signs in again

  void created() override;

 private:
  FIELD(_delayReset, float) = 500;       // after so many seconds of absence, the game is loaded again
  double _startTime = 0;                 // when the absence began
};
