// A short message that tells the player why something isn't possible now. It appears above everything else, rises
// and disappears. If several hints are visible, the older ones move up, so that they don't cover each other.
//
//   Hint::Show("The shop opens at level 5");
//   Hint::Add(_shopButton, "The shop opens at level 5", isLocked);      // shows the hint at each press
//
// The template of a button can contain two objects that Add() shows only while the button is locked: "lock", for
// example a picture, and the label "why", which shows the text of the hint. The object "unlocked" is hidden
// meanwhile.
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
  // Locks or unlocks a button. A locked button is tinted, and a press shows `text` as a hint instead of running the
  // button's action. After unlocking, the caller has to set the action again.
  static void Add(const Ref<Button>& button, const Text& text, bool isLock = true);

 private:
  void Write(const Text& text);
  void Rise();
  void LiftOlderHints();
  float LiftTo(float lowest);
  float StartHeight() const;

  REQUIRED_FIELD(_hintText, Ref<Label>);
  REQUIRED_FIELD(_plate, Ref<SceneObject>);  // the background with the text
  FIELD(_heightOnPages, float) = 0;          // extra height of a hint above a page, so that it covers no tabs

  static Keep<Pool> _hintPool;
};
