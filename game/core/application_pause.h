// While the player is away, the game stands still and is silent. After a long absence the session and the player's
// state are fetched anew.
#pragma once
#include "engine/core/action.h"
#include "game/core/singleton_component.h"

class ApplicationPause : public SingletonComponent<ApplicationPause> {
 public:
  COMPONENT(ApplicationPause, Component);

  // The absence counts from now on; called whenever the player's state is loaded.
  void Initialization();
  // Only freezes game time: under a full-screen advertisement.
  static void Pause(bool state) { Instance().SetPause(state); }
  void SetPause(bool state);
  // The player leaves (true) or comes back.
  void SetApplicationPause(bool pause);
  // Loads everything again, and ends at the home page.
  void GameReset();

  // Raised before that: a running battle ends, stale data is dropped, the menu chooses its home page.
  static inline Action<> ResetAction;
  // Raised after it: the hub signs in again.
  static inline Action<> ReloadAction;

  void created() override;

 private:
  FIELD(_delayReset, float) = 500;               // seconds of absence after which a return reloads
  double _startTime = 0;
};
