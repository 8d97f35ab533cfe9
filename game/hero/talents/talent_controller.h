// The hero's talents.
#pragma once
#include <functional>

#include "engine/core/object.h"

class TalentPage;
struct MainPack;

class TalentController : public Object {
 public:
  // Fills the hero sheet's page of talents for this player.
  void Open(const Ptr<MainPack>& /*main*/, TalentPage& /*page*/, const std::function<void()>& complete) {
    if (complete) complete();
  }
};
