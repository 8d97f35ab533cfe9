#include "game/shell/menu/home_page_anim.h"

#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"
#include "game/core/call.h"

DESCRIBE_COMPONENT(HomePage_Anim);

// When the home page opens, its blocks slide into the screen one after the other, and the start button pops up
// last.
void HomePage_Anim::created() {
  // A negative delay lets a motion start before the previous one has ended.
  auto slideIn = [](const Ref<SceneObject>& block) {
    return moveYFrom(block, -800, 0.2).ease(Ease::expo_out).delay(-0.15);
  };
  animationSq = Sequence(this)
                    .append(moveYFrom(bg, -1000, 0.35).ease(Ease::expo_out))
                    .append(slideIn(block1))
                    .append(slideIn(block2))
                    .append(slideIn(block3))
                    .append(scaleFrom(startButton, 0, 0.2).ease(Ease::back_out).delay(-0.1))
                    .then([this] { Idle(); })
                    .keep();
}

// Starts the motions of the button and the blocks that repeat until the page opens again.
void HomePage_Anim::Idle() {
  _doScale = scaleTo(startButton, 0.95f, 1).backAndForth();
  _dgblock1 = moveYTo(block1, -8, 2).relative().ease(Ease::linear).backAndForth();
  _dgblock2 = moveYTo(block2, -8, 2).relative().ease(Ease::linear).backAndForth();
  _isPlaying = true;
  CallIfSet(CompleteShowAction);
}

void HomePage_Anim::Init() {
  _isPlaying = false;
  StartAnimation();
}

// Moves the parts back to where they were before their small movements, and plays the opening animation.
void HomePage_Anim::StartAnimation() {
  for (const auto& part : {startButton, block1, block2}) tween::resetAll(part);
  animationSq.restart();
}

void HomePage_Anim::destroyed() {
  for (const auto& tween : {animationSq, _doScale, _dgblock1, _dgblock2}) tween.kill();
}
