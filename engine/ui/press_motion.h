// How a widget gives way under a finger: a little smaller, lower and darker, and springs back.
#pragma once
#include "engine/motion/tween.h"
#include "engine/scene/component.h"

class PressMotion {
 public:
  void press(Component& widget);
  void release(Component& widget);
  void reset(Component& widget);       // at once

 private:
  void run(Component& widget, float goal, double seconds, Ease ease);
  void show(Component& widget, float share);

  // The object's own place and scale, as others have set them; ours lie on top.
  struct Rest {
    Vec2 own, shown;
    Vec2 take(Vec2 now) { return now == shown ? own : own = now; }
  };
  Rest position_, scale_;
  Tween tween_;
  float share_ = 0;
};
