// Shows that a widget is pressed: it gets a little smaller, lower and darker, and springs back afterwards.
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

  Vec2 restingPosition_, restingScale_;    // when the widget isn't pressed
  Vec2 animatedPosition_, animatedScale_;  // the last ones that the animation has set
  Tween tween_;
  float depth_ = 0;  // 0 at rest, 1 when fully pressed
};
