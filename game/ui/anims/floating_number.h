// The base class of numbers that appear over a fighter, such as "+120", fly a short way and disappear. Each
// derived class has its own Init function, which calls SetPosion and StartAnimation. The numbers come from a
// pool, and the caller returns them at the end of the animation:
//
//   auto number = _damagePool->Single();      // takes a number out of the pool, here a DamageText_Anim
//   number->SetComplete([number] { number->Despawn(); });
//   number->Init(worldPosition, damage, isLeft, isStrong);
#pragma once
#include "engine/motion/tween.h"
#include "game/core/memory_pool.h"

class Label;

class FloatingNumber : public PoolItem {
 public:
  COMPONENT(FloatingNumber, PoolItem);

  // Sets an action that runs when the animation is over.
  void SetComplete(std::function<void()> action) { _completeAction = std::move(action); }
  // Hides the number at once, so that it doesn't cover a newer one. The action of SetComplete still runs at the
  // end of the animation.
  void HideEarly() { hp->setActive(false); }

 protected:
  void SetPosion(Vec2 worldPosition) { object().setWorldPosition(worldPosition); }  // where the flight begins

  // Where a FloatingNumber flies to, and its size and rotation on the way.
  struct Flight {
    float randomX = 0;          // the end of the way
    float randomY = 0;
    float randomScale = 1;
    float randomRotate = 0;     // degrees at the beginning
    float randomRotateEnd = 0;  // degrees at the end
  };

  // Returns a flight with random values. The number flies sideways by one of the distances in `sideways`.
  static Flight DoRandomize(std::initializer_list<float> sideways);
  void SetColor(Color color);
  // Shows the text and lets it fly.
  void StartAnimation(const Text& text, const Flight& flight);

 private:
  void ResetPosition();
  void OnFinish();

  REQUIRED_FIELD(hp, Ref<SceneObject>);    // the part that moves
  REQUIRED_FIELD(damageText, Ref<Label>);  // the number, whatever it means

  Tween animationSq;
  std::function<void()> _completeAction;
};
