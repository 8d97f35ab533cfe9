// Plans a flight of a resource between two places of a scene: where it starts, where it ends, and which icon flies.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Fly : public Component {
 public:
  COMPONENT(Fly, Component);

  // Without `to` it ends at the usual place. Fly__group launches the icons.
  void StartFly(ResourceType type, const SceneObject& from, const Ref<SceneObject>& to);

  FIELD(startCoords, Vec2);
  FIELD(finalCoords, Vec2);
  FIELD(defaultFinalCoords, Vec2);
  Sprite icon;
};
