#include "engine/ui/press_motion.h"

#include "engine/draw/view.h"
#include "engine/motion/changes.h"
#include "engine/template/styles.h"

void PressMotion::press(Component& widget) {
  animate(widget, /*goal=*/1, styleNumber("press_seconds"), Ease::quad_out);
}

void PressMotion::release(Component& widget) {
  bool isAtRest = share_ == 0 && !tween_.isPlaying();
  if (!isAtRest) animate(widget, /*goal=*/0, styleNumber("release_seconds"), Ease::back_out);
}

void PressMotion::reset(Component& widget) {
  tween_.kill();
  if (share_ != 0) show(widget, 0);
}

void PressMotion::animate(Component& widget, float goal, double seconds, Ease ease) {
  tween_.kill();
  tween_ =
      animateNumber(&widget, share_, goal, seconds, [this, &widget](float share) { show(widget, share); }).ease(ease);
}

void PressMotion::show(Component& widget, float share) {
  auto& object = widget.object();

  // At the beginning of a motion nothing has been shown yet, so the object's present values are the resting ones.
  if (share_ == 0) {
    position_.shown = {NAN, NAN};
    scale_.shown = {NAN, NAN};
  }
  Vec2 position = position_.update(object.position());
  Vec2 scale = scale_.update(object.scale());
  share_ = share;

  float pressedScale = styleNumber("pressed_scale");
  object.setScale(scale * (1 + share * (pressedScale - 1)));
  object.setPosition(position - Vec2{0, share * styleNumber("pressed_drop")});
  position_.shown = object.position();
  scale_.shown = object.scale();

  // The release swings a little beyond its goal; the colour doesn't.
  float tintShare = std::clamp(share, 0.f, 1.f);
  object.getOrAdd<Tint>()->setColor(mix(Color{}, styleColor("pressed_tint"), tintShare));
}

Vec2 PressMotion::RestingValue::update(Vec2 current) {
  if (current != shown) resting = current;
  return resting;
}
