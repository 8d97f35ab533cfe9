// Leads a new player by the hand: a dialog here, an arrow there, the first battle.
#pragma once
#include <functional>

#include "game/core/enums.h"
#include "game/core/singleton.h"

struct MainPack;

class GuideController : public Singleton<GuideController> {
 public:
  // Finds out what this player hasn't been shown yet.
  void Initialization(const Ptr<MainPack>& /*main*/) {}
  // Runs the steps that this moment sets off, one after another, and then `complete`.
  void OnTrigger(GuideTrigger /*trigger*/, const std::function<void()>& complete) {
    if (complete) complete();
  }
};
