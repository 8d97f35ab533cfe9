// A number that counts up or down to its new value.
#pragma once
#include "engine/scene/component.h"

class Label;

class ValueAnimator : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(ValueAnimator, Component);

  void setValue(int value, bool animated, float delay);

 private:
  Task<> Count(int value, float delay);

  FIELD(targetText, Ref<Label>);                           // else the one beside it
  FIELD(timeToChange, float) = 1.2f;
  FIELD(refreshRate, float) = 0.05f;
  int currentValue = 0;
  Routine counting;
};
