#include "game/ui/resources/fly.h"

#include "game/config/assets/icon_setting.h"

DESCRIBE_COMPONENT(Fly);

void Fly::StartFly(ResourceType type, const SceneObject& from, const Ref<SceneObject>& to) {
  startCoords = from.worldPosition();
  finalCoords = to ? to->worldPosition() : defaultFinalCoords;
  icon = IconSetting::Icons().resourcePad.Get(type);
}
