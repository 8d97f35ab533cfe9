#include "game/ui/anims/destroy_self.h"

#include "engine/motion/animator.h"

DESCRIBE_COMPONENT(DestroySelf);

namespace {
// Destroys the object after `delay` seconds, if it still exists.
Task<> DestroyLater(Ref<SceneObject> effect, double delay) {
  co_await seconds(delay);
  if (effect) effect->destroy();
}
}  // namespace

void DestroySelf::started() {
  auto animator = get<Animator>();
  double animationSeconds = animator ? animator->stateLength() : 0;

  // The component's own tasks stop while the object is hidden. A global task makes sure that the object is
  // destroyed in any case.
  run(DestroyLater(object(), animationSeconds + delayAfterAnimEnd));
}
