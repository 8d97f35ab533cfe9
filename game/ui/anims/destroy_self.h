// An effect that is gone once its animation has been played.
#pragma once
#include "engine/scene/component.h"

class DestroySelf : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(DestroySelf, Component);
  void started() override;

 private:
  FIELD(delayAfterAnimEnd, float) = 0;           // seconds
};
