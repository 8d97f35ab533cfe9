// The battle pass: a season of levels, each with its rewards.
#pragma once
#include <functional>

#include "game/core/singleton.h"

class BattlePassController : public Singleton<BattlePassController> {
 public:
  void Open(const std::function<void()>& complete) {
    if (complete) complete();
  }
};
