// The number that shows the damage of a hit. It jumps out of the fighter who is hit, away from the attacker.
#pragma once
#include "game/ui/anims/floating_number.h"

class DamageText_Anim : public FloatingNumber {
 public:
  using Pool = MemoryPool<DamageText_Anim>;
  COMPONENT(DamageText_Anim, FloatingNumber);

  bool myHp = false;                             // true if the player's fighter is attacked

  // With `isLeft`, the number flies to the left. `isStrong` adds a background and a sound, as for a critical hit.
  void Init(Vec2 worldPosition, uint64_t damage, bool isLeft, bool isStrong = false);

 private:
  static Flight RandomFlight(bool isLeft);

  REQUIRED_FIELD(_strongSwitch, List<Ref<SceneObject>>);
};
