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

// Returns the animation in which all items bounce at the same time. The first item swings a little further.
Sequence Bounce(Component* owner, const List<Ref<SceneObject>>& items) {
  Sequence bounce(owner);
  for (size_t i = 0; i < items.size(); ++i) {
    auto itemBounce = punchScale(items[i], bounceScale, bounceSeconds);
    if (i == 0) itemBounce.ease(Ease::back_out);
    bounce.insert(secondsBeforeBounce, itemBounce);
  }
  return bounce;
}
}  // namespace

Tween DarkeningPopup_Anim::Grow() { return scaleFrom(object(), startScale, growSeconds).ease(Ease::back_out); }

// Starts both parts of the animation at the same time: the popup grows, and after `secondsBeforeBounce` some of
// its items bounce.
void DarkeningPopup_Anim::started() {
  bounceAnimationSq = Bounce(this, bouncingItems).pause();  // starts later, when the popup begins to grow

  // The bounce isn't part of this sequence, because FinishTask() only waits until the popup has grown.
  animationSq = Sequence(this).call([this] { bounceAnimationSq.play(); }).append(Grow()).then([this] {
    _finishCommand.execute();
  });
}
