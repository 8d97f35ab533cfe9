// A number that jumps out of a fighter, each time a little differently, and is gone.
#pragma once
#include "engine/motion/tween.h"
#include "game/core/memory_pool.h"

class Label;

class FloatingNumber : public PoolItem {
 public:
  COMPONENT(FloatingNumber, PoolItem);

  void SetPosion(Vec2 worldPosition) { object().setWorldPosition(worldPosition); }
  void SetComplete(std::function<void()> action) { _completeAction = std::move(action); }
  // It vanishes so that a newer one can be read, but completes at its usual time.
  void HideEarly() { hp->setActive(false); }

 protected:
  struct Flight {
    float randomX = 0, randomY = 0, randomScale = 1, randomRotate = 0, randomRotateEnd = 0;
  };

  static Flight DoRandomize(std::initializer_list<float> sideways);
  void StartAnimation(const Text& text, const Flight& flight);

 private:
  void ResetPosition();
  void OnFinish();

  REQUIRED_FIELD(hp, Ref<SceneObject>);          // what moves
  REQUIRED_FIELD(damageText, Ref<Label>);

  Tween animationSq;
  std::function<void()> _completeAction;
};
