// A value between two limits. The player sets it by dragging the handle. With interactable="false" the slider only
// shows the value, as a progress bar does.
#pragma once
#include "engine/ui/input.h"

class Slider : public Component, public PointerTarget {
 public:
  COMPONENT(Slider, Component);

  Action<float> onChange;  // called after every change, also if code has made it

  float value() const { return value_; }
  void setValue(float value);     // limits the value to the range
  void setSilently(float value);  // like setValue(), but doesn't call onChange
  void setRange(float lowest, float highest);
  float lowest() const { return lowest_; }
  float highest() const { return highest_; }
  float share() const;            // 0 for the lowest value, 1 for the highest one; 0 if the range is empty
  void setInteractable(bool on) { interactable_ = on; }

  void created() override { updateParts(); }
  void pressed(const Pointer& pointer) override { follow(pointer); }
  void dragged(const Pointer& pointer) override { follow(pointer); }
  bool takesDrag(Vec2 direction) const override;
  Box reach(const SceneObject& object) const override;

 private:
  void follow(const Pointer& pointer);
  void updateParts();
  void placeFill();
  void placeHandle();

  // Returns the x of a vector if the slider is horizontal, and its y if the slider is vertical.
  float alongSlider(Vec2 vector) const { return vertical_ ? vector.y : vector.x; }
  void setAlongSlider(Vec2& vector, float value) const { (vertical_ ? vector.y : vector.x) = value; }

  FIELD(value_, float) = 0;
  FIELD(lowest_, float) = 0;
  FIELD(highest_, float) = 1;
  FIELD(whole_, bool) = false;       // the value is always a whole number
  FIELD(interactable_, bool) = true;
  FIELD(vertical_, bool) = false;    // the value grows from the bottom to the top instead of from left to right
  FIELD(fill_, Ref<SceneObject>);    // the filled part; with a share() of 0.3 it covers 30 % of its parent's length
  FIELD(handle_, Ref<SceneObject>);  // is placed at the end of the filled part
};
