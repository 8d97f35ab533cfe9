// The arena: rivals, leagues and a shop of its own.
#pragma once
#include <functional>

#include "engine/core/object.h"

class ArenaController : public Object {
 public:
  static inline bool IsUpdate = true;            // what is known of the arena is old

  // The arena's window. A fight chosen there runs `clickFirstBattle` with the rival's id; `complete` runs once it is open.
  void Open(const std::function<void(Text)>& /*clickFirstBattle*/, const std::function<void()>& complete) {
    if (complete) complete();
  }
  void ClearTops() {}

  // How many fights the player has won and lost here, remembered on the device.
  static int ArenaWin();
  static void ArenaWin(int count);
  static int ArenaLose();
  static void ArenaLose(int count);
  // LATER: buys a rating booster and shows it; `complete` runs in any case.
  static void OnClickBuyRatinBooster(bool /*isBattle*/, const std::function<void()>& complete) { complete(); }
};
