// Room above and below a list, for what comes and goes there.
#pragma once
#include "engine/scene/component.h"

// For an object that stretches from its parent's bottom to its top.
inline void SetInsets(SceneObject& object, std::optional<float> top, std::optional<float> bottom) {
  auto place = object.placement();
  float low = place.position.y - place.size.y * place.pivot.y;
  float high = top ? -*top : low + place.size.y;
  low = bottom.value_or(low);
  place.size.y = high - low;
  place.position.y = low + place.size.y * place.pivot.y;
  object.place(place);
}
