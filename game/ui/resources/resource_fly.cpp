/*
 * Places a pooled icon at a world position and animates it to a target in its parent's
 * coordinates.
 */
#include "game/ui/resources/resource_fly.h"

#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"

DESCRIBE_COMPONENT(ResourceFly);

void ResourceFly::Init(ResourceType type, Vec2 worldPosition) {
  SetResIcon(type);
  object().setWorldPosition(worldPosition);
}

void ResourceFly::SetResIcon(ResourceType type) { showSprite(resIcon, IconSetting::Icons().resourcePad.Get(type)); }

void ResourceFly::FlyTo(Vec2 target, std::function<void()> completeAction) {
  const auto& settings = GameSetting::PlayerResources().fly;
  // The move and the scaling both start at time 0 and last FlyAnimationTime, so the icon reaches
  // scale 1 just as it lands. Only then does completeAction run.
  Sequence(this)
      .append(moveLocallyTo(object(), target, settings.FlyAnimationTime).ease(settings.SpeedAnimationCurve))
      .insert(0, scaleTo(object(), 1, settings.FlyAnimationTime))
      .ease(Ease::sine_out)
      .then(std::move(completeAction));
}
