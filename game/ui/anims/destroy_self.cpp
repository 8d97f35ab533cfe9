#include "game/ui/anims/destroy_self.h"

#include "engine/motion/animator.h"

DESCRIBE_COMPONENT(DestroySelf);

namespace {
Task<> DestroyLater(Ref<SceneObject> effect, double delay) {
  co_await seconds(delay);
  if (effect) effect->destroy();
}
}  // namespace

void DestroySelf::started() {
  auto animator = get<Animator>();
  double animationSeconds = animator ? animator->stateLength() : 0;

  // This doesn't belong to the component, so it also runs if the object is hidden meanwhile.
  run(DestroyLater(object(), animationSeconds + delayAfterAnimEnd));
}
