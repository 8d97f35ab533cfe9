#include "game/ui/anims/animate_move_to.h"

DESCRIBE_COMPONENT(AnimateMoveTo);

void AnimateMoveTo::startAnim() {
  timer = 0;
  start(Begin());
}

// Finds out where the movement starts and ends, waits for the configured delay, and lets update() move the
// object.
Task<> AnimateMoveTo::Begin() {
  // Find out the positions only once, so that each call of startAnim() plays the same movement.
  if (!arePositionsKnown) {
    arePositionsKnown = true;
    co_await endOfFrame();  // the layout places both objects in the first frame
    startPosition = object().worldPosition();
    if (moveToThisObject) endPosition = moveToThisObject->worldPosition();
  }

  co_await seconds(startDelaySec);
  goToDestination = true;
}

// Moves the object a little further in each frame. In the end, it stays where the last frame within `animationTime`
// has put it, which can be just before its goal.
void AnimateMoveTo::update() {
  if (!goToDestination) return;

  bool isOver = timer > animationTime;
  if (isOver) {
    if (destroyAtFinalDistination) object().destroy();
    return;
  }

  float timeShare = animationTime > 0 ? std::clamp(static_cast<float>(timer / animationTime), 0.f, 1.f) : 1;
  const Curve& wayByTime = ac;
  float wayShare = std::clamp(wayByTime.at(timeShare), 0.f, 1.f);
  object().setWorldPosition(mix(startPosition, endPosition, wayShare));

  timer += gameClock.frame;
}
