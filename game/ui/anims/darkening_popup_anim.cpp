#include "game/ui/anims/darkening_popup_anim.h"

#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"

DESCRIBE_COMPONENT(DarkeningPopup_Anim);

namespace {
constexpr float startScale = 0.6f;
constexpr double growSeconds = 0.25;
constexpr double secondsBeforeBounce = 0.15;
constexpr double bounceSeconds = 0.3;
constexpr Vec2 bounceScale{0.06f, 0.06f};
}  // namespace

Tween DarkeningPopup_Anim::Grow() { return scaleFrom(object(), startScale, growSeconds).ease(Ease::back_out); }

// Prepares both parts of the animation: the popup grows, and some of its items bounce.
void DarkeningPopup_Anim::started() {
  // Let all items bounce at the same time. In a sequence, `append` starts an animation after the previous one,
  // and `join` starts it together with the previous one.
  auto bounce = Sequence(this).interval(secondsBeforeBounce);
  for (size_t i = 0; i < bouncingItems.size(); ++i) {
    auto itemBounce = punchScale(bouncingItems[i], bounceScale, bounceSeconds);
    if (i == 0) bounce.append(itemBounce.ease(Ease::back_out));
    else bounce.join(itemBounce);
  }
  bounceAnimationSq = bounce.pause();

  animationSq = Sequence(this).call([this] { bounceAnimationSq.play(); }).append(Grow()).then([this] {
    _finishCommand.execute();
  });
}
