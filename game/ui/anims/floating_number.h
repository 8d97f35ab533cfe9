// The base class of numbers that jump out of a fighter, fly a short way and disappear. Derived classes add an Init
// that calls StartAnimation.
#pragma once
#include "engine/motion/tween.h"
#include "game/core/memory_pool.h"

class Label;

class FloatingNumber : public PoolItem {
 public:
  COMPONENT(FloatingNumber, PoolItem);

  void SetPosion(Vec2 worldPosition) { object().setWorldPosition(worldPosition); }
  // The action runs when the number has disappeared.
  void SetComplete(std::function<void()> action) { _completeAction = std::move(action); }
  // Hides the number, so that a newer one can be read. The action still runs at the usual time.
  void HideEarly() { hp->setActive(false); }

 protected:
  // Where the number flies and how it looks on the way.
  struct Flight {
    float randomX = 0;          // the end of the way
    float randomY = 0;
    float randomScale = 1;
    float randomRotate = 0;     // degrees at the beginning
    float randomRotateEnd = 0;  // degrees at the end
  };

  // Returns a random flight. `sideways` are the choices for randomX.
  static Flight DoRandomize(std::initializer_list<float> sideways);
  void StartAnimation(const Text& text, const Flight& flight);

 private:
  void ResetPosition();
  void OnFinish();

  REQUIRED_FIELD(hp, Ref<SceneObject>);  // the part that moves
  REQUIRED_FIELD(damageText, Ref<Label>);

  Tween animationSq;
  std::function<void()> _completeAction;
};
