// Asks the player to rate the game.
#pragma once
#include "game/core/singleton_component.h"

class RateController : public SingletonComponent<RateController> {
 public:
  COMPONENT(RateController, Component);

  // Shows the rating dialog of the store, and waits until it is closed.
  static Task<> OpenRate();

 private:
  static Task<> RatePopupForGooglePlay();
};
