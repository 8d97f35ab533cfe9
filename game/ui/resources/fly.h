// Holds what a flight of resource icons needs: where it starts, where it ends, and which icon flies.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Fly : public Component {
 public:
  COMPONENT(Fly, Component);

  // Sets the fields below. If `to` is null, the flight ends at defaultFinalCoords. This doesn't move any icons;
  // Fly__group does.
  void StartFly(ResourceType type, const SceneObject& from, const Ref<SceneObject>& to);

  FIELD(startCoords, Vec2);
  FIELD(finalCoords, Vec2);
  FIELD(defaultFinalCoords, Vec2);
  Sprite icon;
};
