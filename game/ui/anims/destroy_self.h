// Destroys its object when the object's animation has ended.
#pragma once
#include "engine/scene/component.h"

class DestroySelf : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(DestroySelf, Component);
  void started() override;

 private:
  FIELD(delayAfterAnimEnd, float) = 0;  // seconds
};
