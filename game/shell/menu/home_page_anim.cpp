#include "game/shell/menu/home_page_anim.h"

#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"
#include "game/core/call.h"

DESCRIBE_COMPONENT(HomePage_Anim);

namespace {
constexpr float belowScreen = -800;  // from where the blocks slide in
constexpr double slideSeconds = 0.2;
constexpr double slideDelay = -0.15;  // negative, so that a block starts before the previous one has arrived
constexpr float driftDistance = -8;  // the small movement of the blocks while the page is open
constexpr double driftSeconds = 2;

auto SlideIn(const Ref<SceneObject>& block) {
  return moveYFrom(block, belowScreen, slideSeconds).ease(Ease::expo_out).delay(slideDelay);
}

auto Drift(const Ref<SceneObject>& block) {
  return moveYTo(block, driftDistance, driftSeconds).relative().ease(Ease::linear).backAndForth();
}
}  // namespace

// Creates the opening animation: the blocks slide into the screen one after the other, and the start button pops up
// last. Init() plays it.
void HomePage_Anim::created() {
  animationSq = Sequence(this)
                    .append(moveYFrom(bg, -1000, 0.35).ease(Ease::expo_out))
                    .append(SlideIn(block1))
                    .append(SlideIn(block2))
                    .append(SlideIn(block3))
                    .append(scaleFrom(startButton, 0, 0.2).ease(Ease::back_out).delay(-0.1))
                    .then([this] { Idle(); })
                    .keep();
}

// Lets the button and the blocks move a little all the time, until the opening animation plays again.
void HomePage_Anim::Idle() {
  _doScale = scaleTo(startButton, 0.95f, 1).backAndForth();
  _dgblock1 = Drift(block1);
  _dgblock2 = Drift(block2);
  _hasOpeningEnded = true;
  CallIfSet(CompleteShowAction);
}

void HomePage_Anim::Init() {
  _hasOpeningEnded = false;
  StartAnimation();
}

// Stops the repeated motions, moves the button and the blocks back to their places, and plays the opening
// animation.
void HomePage_Anim::StartAnimation() {
  for (const auto& part : {startButton, block1, block2}) tween::resetAll(part);
  animationSq.restart();
}

void HomePage_Anim::destroyed() {
  for (const auto& tween : {animationSq, _doScale, _dgblock1, _dgblock2}) tween.kill();
}
