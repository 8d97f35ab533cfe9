/*
 * Waits for an enter key that nothing else has used, then swaps another clip into the animator.
 */
#include "game/dev/animation_ovveride.h"

DESCRIBE_COMPONENT(AnimationOvveride);

void AnimationOvveride::started() {
  _animator = object().first<Animator>();
  input.unusedKey.add(this, [this](Key key) {
    if (key == Key::enter) ShowNext();
  });
}

void AnimationOvveride::ShowNext() {
  if (weaponAnimationClip.empty()) return;

  // The index moves before it is used: three clips appear as 1, 2, 0.
  weaponIndex = (weaponIndex + 1) % weaponAnimationClip.size();
  const Text& path = weaponAnimationClip[weaponIndex];
  logInfo("idle: " + path);
  _animator->replaceClip("idle", AnimationClip::find(path));
}
