// The number that appears over the hero after an upgrade or a healing: "+120".
#pragma once
#include "game/ui/anims/floating_number.h"

class HeroUpgradeText_Anim : public FloatingNumber {
 public:
  using Pool = MemoryPool<HeroUpgradeText_Anim>;
  COMPONENT(HeroUpgradeText_Anim, FloatingNumber);

  // `complete` must give the number back to its pool.
  void Init(Vec2 worldPosition, uint64_t damage, std::function<void()> complete);
};
