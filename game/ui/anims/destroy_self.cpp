#include "game/ui/anims/destroy_self.h"

#include "engine/motion/animator.h"

DESCRIBE_COMPONENT(DestroySelf);

void DestroySelf::started() {
  auto animator = get<Animator>();
  double time = (animator ? animator->stateLength() : 0) + delayAfterAnimEnd;
  run([](this auto, Ref<SceneObject> effect, double time) -> Task<> {
    co_await seconds(time);
    if (effect) effect->destroy();
  }(object(), time));
}
