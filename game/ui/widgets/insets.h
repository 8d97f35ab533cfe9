// A helper that makes room above or below a list, for example for a header that isn't always visible.
#pragma once
#include "engine/scene/component.h"

// Sets the distances from the object's top and bottom edge to those of its parent. If a distance isn't given, the
// edge doesn't move. The object must be anchored to the top and the bottom of the parent, so that it stretches
// with it.
inline void SetInsets(SceneObject& object, std::optional<float> top, std::optional<float> bottom) {
  auto placement = object.placement();
  float oldBottom = placement.position.y - placement.size.y * placement.pivot.y;
  float oldTop = oldBottom + placement.size.y;

  float newTop = top ? -*top : oldTop;
  float newBottom = bottom.value_or(oldBottom);
  placement.size.y = newTop - newBottom;
  placement.position.y = newBottom + placement.size.y * placement.pivot.y;
  object.place(placement);
}
