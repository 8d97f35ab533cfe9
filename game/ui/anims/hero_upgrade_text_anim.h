// "+120" that pops up over the hero, drifts off and is gone: an upgrade in the menu, a healing in battle.
#pragma once
#include "engine/motion/tween.h"
#include "game/core/memory_pool.h"

class Label;

class HeroUpgradeText_Anim : public PoolItem {
 public:
  using Pool = MemoryPool<HeroUpgradeText_Anim>;
  COMPONENT(HeroUpgradeText_Anim, PoolItem);

  // `complete` gives it back to its pool.
  void Init(Vec2 worldPosition, uint64_t damage, std::function<void()> complete);

 private:
  FIELD(hp, Ref<SceneObject>);                   // what moves
  FIELD(damageText, Ref<Label>);
  Tween animationSq;
};
