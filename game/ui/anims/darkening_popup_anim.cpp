#include "game/ui/anims/darkening_popup_anim.h"

#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"

DESCRIBE_COMPONENT(DarkeningPopup_Anim);

namespace {
constexpr Vec2 punch{0.06f, 0.06f};
}

Tween DarkeningPopup_Anim::Grow() { return scaleFrom(object(), 0.6f, 0.25).ease(Ease::back_out); }

void DarkeningPopup_Anim::started() {
  auto bounce = Sequence(this).interval(0.15);
  for (size_t i = 0; i < bouncingItems.size(); ++i) {
    auto item = punchScale(bouncingItems[i], punch, 0.3);
    i ? bounce.join(item) : bounce.append(item.ease(Ease::back_out));
  }
  bounceAnimationSq = bounce.pause();
  animationSq = Sequence(this).call([this] { bounceAnimationSq.play(); }).append(Grow()).then([this] {
    _finishCommand.execute();
  });
}
