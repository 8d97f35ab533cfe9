#include "game/battle/gadgets/projectile_model.h"

#include "engine/motion/animator.h"
#include "game/board/fighters/anim_events.h"

DESCRIBE_COMPONENT(ProjectileModel);

namespace {
Ptr<const AnimationClip> FirstClip(const SceneObject& projectile) {
  auto animator = projectile.first<Animator>(true);
  auto clips = animator ? animator->clips() : List<Ptr<const AnimationClip>>();
  return clips.empty() ? nullptr : clips.front();
}
}  // namespace

int ProjectileModel::CountHits(const Template& prefab) {
  const auto* model = prefab ? prefab.model() : nullptr;
  if (!model || !model->get<ProjectileModel>()) return 1;  // without a projectile, the shot itself hits

  auto clip = FirstClip(*model);
  return clip ? clip->countEvents("attack") : 0;
}

// Starts the projectile. Its clip calls `atackAction` for each hit. The projectile disappears at the end of the
// clip.
void ProjectileModel::Init(Vec2 worldPosition, std::function<void()> atackAction) {
  object().setWorldPosition(worldPosition);
  CallAtEachHit(std::move(atackAction));

  _isFlying = true;
  auto clip = FirstClip(object());
  start(Dispose(clip ? clip->length : 0));
}

void ProjectileModel::CallAtEachHit(std::function<void()> makeHit) {
  auto events = object().first<AnimEvents>(true);
  if (!events) return;

  auto listener = make<CharacterAnimationListener>();
  listener->SetAttackAction([makeHit](MultyAttack) { makeHit(); });
  events->ResetAttackTurn();  // the pool reuses projectiles, so count the hits from 1 again
  events->SetCharacterListener(listener);
}

// Hides the projectile when its clip has ended. deactivated() then returns it to the pool.
Task<> ProjectileModel::Dispose(float duration) {
  co_await seconds(duration);
  co_await endOfFrame();  // lets the clip's last events run before the projectile is hidden
  object().setActive(false);
}

void ProjectileModel::deactivated() {
  if (!_isFlying) return;
  _isFlying = false;
  Despawn();
}
