#include "game/ui/resources/fly.h"

#include "game/config/assets/icon_setting.h"

DESCRIBE_COMPONENT(Fly);

// Stores what a flying icon needs: its start, its goal and its picture. It doesn't let the icon fly yet.
void Fly::StartFly(ResourceType type, const SceneObject& from, const Ref<SceneObject>& to) {
  startCoords = from.worldPosition();
  finalCoords = to ? to->worldPosition() : defaultFinalCoords;
  icon = IconSetting::Icons().resourcePad.Get(type);
}
