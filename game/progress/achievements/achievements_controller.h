// Achievements, their stars and what those bring.
#pragma once
#include <functional>

#include "engine/core/object.h"

class AchievementsPage;
struct MainPack;

class AchievementsController : public Object {
 public:
  // Fills the hero sheet's page of achievements for this player.
  void Open(const Ptr<MainPack>& /*main*/, AchievementsPage& /*page*/, const std::function<void()>& complete) {
    if (complete) complete();
  }
};
