// A short text that appears above everything, rises and disappears. It tells why the player can't do something now.
// Several hints can be visible at the same time: the older ones move up, so that each can be read.
//
//   Hint::Show("The shop opens at level 5");
//   Hint::Add(_shopButton, "The shop opens at level 5", isLocked);      // shows the hint when the button is pressed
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
  // With `isLock`, the button looks locked, and only shows the hint when it is pressed. This replaces the button's
  // action. Without `isLock`, the button gets its usual look again, but the caller has to set the action again. If
  // the button has a child named "lock", it is visible while the button is locked.
  static void Add(const Ref<Button>& button, const Text& text, bool isLock = true);

 private:
  void Write(const Text& text);
  void Rise();
  void LiftOlderHints();

  REQUIRED_FIELD(_hintText, Ref<Label>);
  REQUIRED_FIELD(_plate, Ref<SceneObject>);  // the background with the text

  static Keep<Pool> _hintPool;
};
