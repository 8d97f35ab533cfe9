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
  void show(Component& widget, float share);

  // A position or scale of the widget. Others may change it while the widget is pressed. So this remembers what the
  // motion has shown last: if the object has another value now, that is its new resting value.
  struct RestingValue {
    Vec2 resting;
    Vec2 shown;

    Vec2 update(Vec2 current);
  };
  RestingValue position_, scale_;
  Tween tween_;
  float share_ = 0;  // 0 at rest, 1 when fully pressed
};
