// The number that jumps out of a fighter who is hit, each time a little differently.
#pragma once
#include "engine/motion/tween.h"
#include "game/core/memory_pool.h"

class Label;

class DamageText_Anim : public PoolItem {
 public:
  using Pool = MemoryPool<DamageText_Anim>;
  COMPONENT(DamageText_Anim, PoolItem);

  bool myHp = false;                             // it leaves to the left

  // `isStrong`: a critical hit or a Wild's, which stands on a burst and lands with a thud.
  void Init(Vec2 worldPosition, uint64_t damage, bool isLeft, bool isStrong = false);
  void SetPosion(Vec2 worldPosition) { object().setWorldPosition(worldPosition); }
  void SetComplete(std::function<void()> action) { _completeAction = std::move(action); }
  void StartAnimation();
  void ResetPosition();
  void DoRandomize();
  void OnFinish();

 private:
  REQUIRED_FIELD(hp, Ref<SceneObject>);
  REQUIRED_FIELD(damageText, Ref<Label>);
  REQUIRED_FIELD(_strongSwitch, List<Ref<SceneObject>>);

  Tween animationSq;
  std::function<void()> _completeAction;
  float randomX = 0, randomY = 0, randomScale = 1, randomRotate = 0, randomRotateEnd = 0;
};
