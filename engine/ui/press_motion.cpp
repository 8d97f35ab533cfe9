#include "engine/ui/press_motion.h"

#include "engine/draw/view.h"
#include "engine/motion/changes.h"
#include "engine/template/styles.h"

void PressMotion::press(Component& widget) {
  animate(widget, /*goal=*/1, styleNumber("press_seconds"), Ease::quad_out);
}

void PressMotion::release(Component& widget) {
  bool isAtRest = depth_ == 0 && !tween_.isPlaying();
  if (!isAtRest) animate(widget, /*goal=*/0, styleNumber("release_seconds"), Ease::back_out);
}

void PressMotion::reset(Component& widget) {
  tween_.kill();
  if (depth_ != 0) apply(widget, 0);
}

void PressMotion::animate(Component& widget, float goal, double seconds, Ease ease) {
  tween_.kill();
  tween_ =
      animateNumber(&widget, depth_, goal, seconds, [this, &widget](float depth) { apply(widget, depth); }).ease(ease);
}

// Moves, scales and darkens the widget. `depth` is 0 for the resting widget and 1 for the fully pressed one.
void PressMotion::apply(Component& widget, float depth) {
  auto& object = widget.object();

  // Other code may have moved or scaled the widget since the last call. When it is released, it must return to this
  // new place.
  bool wasMoved = object.position() != animatedPosition_;
  bool wasScaled = object.scale() != animatedScale_;
  if (wasMoved) restingPosition_ = object.position();
  if (wasScaled) restingScale_ = object.scale();
  depth_ = depth;

  float pressedScale = styleNumber("pressed_scale");
  object.setScale(restingScale_ * (1 + depth * (pressedScale - 1)));
  object.setPosition(restingPosition_ - Vec2{0, depth * styleNumber("pressed_drop")});
  animatedPosition_ = object.position();
  animatedScale_ = object.scale();

  // When the widget springs back, `depth` gets below 0 for a short time. The colour stops at 0.
  float tintStrength = std::clamp(depth, 0.f, 1.f);
  object.getOrAdd<Tint>()->setColor(mix(Color{}, styleColor("pressed_tint"), tintStrength));
}
