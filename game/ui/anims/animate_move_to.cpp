#include "game/ui/anims/animate_move_to.h"

DESCRIBE_COMPONENT(AnimateMoveTo);

void AnimateMoveTo::startAnim() {
  timer = 0;
  start(Begin());
}

// Both places stand once the first layout is done.
Task<> AnimateMoveTo::Begin() {
  if (!std::exchange(isPlaced, true)) {
    co_await endOfFrame();
    startPosition = object().worldPosition();
    if (moveToThisObject) endPosition = moveToThisObject->worldPosition();
  }
  co_await seconds(startDelaySec);
  goToDestination = true;
}

void AnimateMoveTo::update() {
  if (!goToDestination) return;
  if (timer <= animationTime) {
    float share = animationTime > 0 ? std::clamp(static_cast<float>(timer / animationTime), 0.f, 1.f) : 1;
    timer += gameClock.frame;
    object().setWorldPosition(mix(startPosition, endPosition, std::clamp(ac.at(share), 0.f, 1.f)));
  } else if (destroyAtFinalDistination) {
    object().destroy();
  }
}
