// Stores the start, the end and the icon for an animation in which resource icons fly across the screen.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Fly : public Component {
 public:
  COMPONENT(Fly, Component);

  // Only stores the start, the end and the icon of the flight in the fields below. If `to` is null, the flight
  // ends at defaultFinalCoords.
  void StartFly(ResourceType type, const SceneObject& from, const Ref<SceneObject>& to);

  FIELD(startCoords, Vec2);
  FIELD(finalCoords, Vec2);
  FIELD(defaultFinalCoords, Vec2);
  Sprite icon;
};
