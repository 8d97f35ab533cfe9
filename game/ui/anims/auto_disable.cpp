#include "game/ui/anims/auto_disable.h"

#include "engine/motion/animator.h"
#include "game/core/call.h"

DESCRIBE_COMPONENT(AutoDisable);

// Sets the time after which Wait() hides the object. For an animated object, this is the length of its first clip.
void AutoDisable::created() {
  if (!animator) return;

  auto clips = animator->clips();
  if (!clips.empty()) _timer = clips.front()->length;
}

Task<> AutoDisable::Wait() {
  co_await milliseconds(std::trunc(_timer * 1000));
  object().setActive(false);
  CallIfSet(_disableAction);
  if (_isDestroy) object().destroy();
}
