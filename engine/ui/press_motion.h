// Shows that a widget is pressed: it gets a little smaller, lower and darker, and springs back when it is released.
//
//   void pressed(const Pointer&) override { motion_.press(*this); }
//   void released(const Pointer&) override { motion_.release(*this); }
#pragma once
#include "engine/motion/tween.h"
#include "engine/scene/component.h"

class PressMotion {
 public:
  void press(Component& widget);
  void release(Component& widget);
  void reset(Component& widget);  // puts the widget back at once

 private:
  void animate(Component& widget, float goal, double seconds, Ease ease);
  void apply(Component& widget, float depth);

  // The position or scale that the widget has when it isn't pressed. If other code moves the widget during the
  // animation, the widget must rest in the new place. So this also remembers which value the animation has set.
  struct RestingValue {
    Vec2 resting;
    std::optional<Vec2> lastAnimated;

    Vec2 findResting(Vec2 current);
  };
  RestingValue position_, scale_;
  Tween tween_;
  float depth_ = 0;  // 0 at rest, 1 when fully pressed
};
