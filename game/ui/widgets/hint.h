// A line of text that pops up over everything, rises and is gone: why something can't be done now. Several may float at
// once: the older ones make way.
#pragma once
#include "game/core/memory_pool.h"

class Button;
class Label;

class Hint : public PoolItem {
 public:
  using Pool = MemoryPool<Hint>;
  COMPONENT(Hint, PoolItem);

  static void Initialization(Ref<SceneObject> container, const Template& prefab);
  static void Show(const Text& text);
  // A locked button is darker, wears its part named "lock" and only says why. Once unlocked, its owner sets its action
  // anew.
  static void Add(const Ref<Button>& button, const Text& text, bool isLock = true);

 private:
  void Write(const Text& text);
  void Float();
  void LiftOlderHints();

  REQUIRED_FIELD(_hintText, Ref<Label>);
  REQUIRED_FIELD(_plate, Ref<SceneObject>);

  static Keep<Pool> _hintPool;
};
