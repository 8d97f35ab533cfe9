/*
 * Starts endless tweens and keeps their handles, so that each component can stop its own when it
 * is destroyed or, for the fading text, deactivated.
 */
#include "game/ui/anims/loop_anims.h"

#include "engine/draw/label.h"
#include "engine/motion/changes.h"

DESCRIBE_COMPONENT(Clock_Anim);
DESCRIBE_COMPONENT(Button_Anim);
DESCRIBE_COMPONENT(Upgrade_Anim);
DESCRIBE_COMPONENT(FadeInOut_Anim);

// The minute hand turns once in a second, and the hour hand once in twelve.
void Clock_Anim::started() {
  _tmin = spinTo(min, -360, 1).ease(Ease::linear).repeat();
  _hour = spinTo(hour, -360, 12).ease(Ease::linear).repeat();
}

void Clock_Anim::destroyed() {
  _tmin.kill();
  _hour.kill();
}

void Button_Anim::created() {
  if (!button) button = object();
  // Shrinking takes one second and growing back another.
  _doScale = scaleTo(button, 0.95f, 1).backAndForth();
}

void Upgrade_Anim::started() { _doAnchor = moveYTo(object(), 6, 0.7).ease(Ease::linear).backAndForth(); }

void FadeInOut_Anim::created() {
  if (!_text) _text = get<Label>();
}

void FadeInOut_Anim::activated() {
  // Runs at each activation, because deactivated() resets the tween. Without a label, nothing
  // fades.
  if (_text) _doalpha = fadeTo(_text, _fadeTo, _fadeTime).backAndForth();
}
