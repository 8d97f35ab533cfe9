#include "engine/ui/cover.h"

DESCRIBE_COMPONENT(Cover);

namespace {
// Returns the scale at which one side of an object reaches the edge of the parent, at least 1. Both lengths are
// measured from the object's pivot.
float scaleToReach(float edgeDistance, float ownLength) {
  if (ownLength <= 0) return 1;
  return std::max(1.f, edgeDistance / ownLength);
}
}  // namespace

void Cover::fit() {
  const auto* parent = object().parent();
  if (!parent || parent->size() == fittedSize_) return;
  fittedSize_ = parent->size();

  Box own = object().box();
  Box room = parent->box();
  Vec2 pivot = object().localPosition();

  float scale = std::max(scaleToReach(pivot.y - room.min.y, -own.min.y), scaleToReach(room.max.y - pivot.y, own.max.y));
  if (!onlyHeight_) {
    scale = std::max(scale, scaleToReach(pivot.x - room.min.x, -own.min.x));
    scale = std::max(scale, scaleToReach(room.max.x - pivot.x, own.max.x));
  }
  object().setScale(scale);
}
