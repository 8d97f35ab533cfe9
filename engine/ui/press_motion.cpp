#include "engine/ui/press_motion.h"

#include "engine/draw/view.h"
#include "engine/motion/changes.h"
#include "engine/template/styles.h"

void PressMotion::press(Component& widget) { run(widget, 1, styleNumber("press_seconds"), Ease::quad_out); }

void PressMotion::release(Component& widget) {
  if (share_ || tween_.isPlaying()) run(widget, 0, styleNumber("release_seconds"), Ease::back_out);
}

void PressMotion::reset(Component& widget) {
  tween_.kill();
  if (share_) show(widget, 0);
}

void PressMotion::run(Component& widget, float goal, double seconds, Ease ease) {
  tween_.kill();
  tween_ = runNumber(&widget, share_, goal, seconds, [this, &widget](float share) { show(widget, share); }).ease(ease);
}

void PressMotion::show(Component& widget, float share) {
  auto& object = widget.object();
  if (!share_) position_.shown = scale_.shown = {NAN, NAN};
  Vec2 place = position_.take(object.position()), scale = scale_.take(object.scale());
  share_ = share;
  object.setScale(scale * (1 + share * (styleNumber("pressed_scale") - 1)));
  object.setPosition(place - Vec2{0, share * styleNumber("pressed_drop")});
  position_.shown = object.position();
  scale_.shown = object.scale();
  object.getOrAdd<Tint>()->setColor(mix(Color{}, styleColor("pressed_tint"), std::clamp(share, 0.f, 1.f)));
}
