// A label whose number counts up or down to a new value.
#pragma once
#include "engine/scene/component.h"

class Label;

class ValueAnimator : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(ValueAnimator, Component);

  // Shows a new value. If `animated` is true, the label waits `delay` seconds and then counts to the value.
  // Otherwise it shows the value at once.
  void setValue(int value, bool animated, float delay);

 private:
  Task<> Count(int value, float delay);

  FIELD(targetText, Ref<Label>);      // if it isn't set, the label of the same object
  FIELD(timeToChange, float) = 1.2f;  // seconds from the old value to the new one
  FIELD(refreshRate, float) = 0.05f;  // seconds between two changes of the label
  int currentValue = 0;
  Routine counting;
};
