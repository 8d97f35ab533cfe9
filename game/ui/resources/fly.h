// Stores the start, the end and the icon for an animation in which resource icons fly across the screen.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Fly : public Component {
 public:
  COMPONENT(Fly, Component);

  // Sets the fields below. If `to` is null, the flight ends at defaultFinalCoords. In spite of its name, this
  // function doesn't start an animation. The class Fly__group does.
  void StartFly(ResourceType type, const SceneObject& from, const Ref<SceneObject>& to);

  FIELD(startCoords, Vec2);
  FIELD(finalCoords, Vec2);
  FIELD(defaultFinalCoords, Vec2);
  Sprite icon;
};
