// The number that jumps out of a fighter who is hit, away from the blow.
#pragma once
#include "game/ui/anims/floating_number.h"

class DamageText_Anim : public FloatingNumber {
 public:
  using Pool = MemoryPool<DamageText_Anim>;
  COMPONENT(DamageText_Anim, FloatingNumber);

  bool myHp = false;                             // it leaves to the left

  // `isStrong`: a critical hit or a Wild's, which stands on a burst and lands with a thud.
  void Init(Vec2 worldPosition, uint64_t damage, bool isLeft, bool isStrong = false);

 private:
  REQUIRED_FIELD(_strongSwitch, List<Ref<SceneObject>>);
};
