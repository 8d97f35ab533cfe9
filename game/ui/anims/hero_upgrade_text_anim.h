// "+120" that pops up over the hero, drifts off and is gone: an upgrade in the menu, a healing in battle.
#pragma once
#include "game/ui/anims/floating_number.h"

class HeroUpgradeText_Anim : public FloatingNumber {
 public:
  using Pool = MemoryPool<HeroUpgradeText_Anim>;
  COMPONENT(HeroUpgradeText_Anim, FloatingNumber);

  // `complete` gives it back to its pool.
  void Init(Vec2 worldPosition, uint64_t damage, std::function<void()> complete);
};
