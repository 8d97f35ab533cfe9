// Asks the player to rate the game.
#pragma once
#include "game/core/singleton_component.h"

class RateController : public SingletonComponent<RateController> {
 public:
  COMPONENT(RateController, Component);

  // The store's own popup; ends when it is over.
  static Task<> OpenRate();

 private:
  static Task<> RatePopupForGooglePlay();
};
