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

  // When the animation begins, the widget is where it rests. Forget what an earlier animation has set.
  bool isBeginning = depth_ == 0;
  if (isBeginning) {
    position_.lastAnimated.reset();
    scale_.lastAnimated.reset();
  }
  Vec2 restingPosition = position_.findResting(object.position());
  Vec2 restingScale = scale_.findResting(object.scale());
  depth_ = depth;

  float pressedScale = styleNumber("pressed_scale");
  object.setScale(restingScale * (1 + depth * (pressedScale - 1)));
  object.setPosition(restingPosition - Vec2{0, depth * styleNumber("pressed_drop")});
  position_.lastAnimated = object.position();
  scale_.lastAnimated = object.scale();

  // When the widget springs back, `depth` gets below 0 for a short time. The colour stops at 0.
  float tintStrength = std::clamp(depth, 0.f, 1.f);
  object.getOrAdd<Tint>()->setColor(mix(Color{}, styleColor("pressed_tint"), tintStrength));
}

// Returns the value that the widget has when it isn't pressed. If the current value isn't the one that the
// animation has set last, other code has moved or scaled the widget. Then the current value is the new resting
// value.
Vec2 PressMotion::RestingValue::findResting(Vec2 current) {
  bool isFromAnimation = lastAnimated && current == *lastAnimated;
  if (!isFromAnimation) resting = current;
  return resting;
}
