// A value between two others: set by the player, or shown as a progress bar (interactable="false").
#pragma once
#include "engine/ui/input.h"

class Slider : public Component, public PointerTarget {
 public:
  COMPONENT(Slider, Component);

  Action<float> onChange;                        // also when code changes the value

  float value() const { return value_; }
  void setValue(float value);                    // kept within the range
  void setSilently(float value);                 // without onChange
  void setRange(float lowest, float highest);
  float lowest() const { return lowest_; }
  float highest() const { return highest_; }
  float share() const;                           // 0 to 1; 0 when the range is empty
  void setInteractable(bool on) { interactable_ = on; }

  void created() override { show(); }
  void pressed(const Pointer& pointer) override { follow(pointer); }
  void dragged(const Pointer& pointer) override { follow(pointer); }
  bool takesDrag(Vec2 direction) const override;
  Box reach(const SceneObject& object) const override;

 private:
  void follow(const Pointer& pointer);
  void show();

  FIELD(value_, float) = 0;
  FIELD(lowest_, float) = 0;
  FIELD(highest_, float) = 1;
  FIELD(whole_, bool) = false;                   // whole numbers only
  FIELD(interactable_, bool) = true;
  FIELD(vertical_, bool) = false;                // from the bottom up
  FIELD(fill_, Ref<SceneObject>);                 // stretched over that share of its parent
  FIELD(handle_, Ref<SceneObject>);               // stands at its end
};
