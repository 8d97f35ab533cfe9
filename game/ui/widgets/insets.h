// Makes room above or below a list, for example for a header that appears and disappears.
#pragma once
#include "engine/scene/component.h"

// Sets the distance of an object to the top and to the bottom of its parent. An edge without a value stays where it
// is. The object must be anchored to both edges of the parent.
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
