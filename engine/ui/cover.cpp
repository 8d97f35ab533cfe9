#include "engine/ui/cover.h"

DESCRIBE_COMPONENT(Cover);

namespace {
// Returns how much an object must be enlarged so that one of its sides reaches the parent's edge; 1 if it already
// does. Both lengths are measured from the object's pivot.
float scaleToReach(float edgeDistance, float ownLength) {
  if (ownLength <= 0) return 1;
  return std::max(1.f, edgeDistance / ownLength);
}
}  // namespace

// Scales the object so that it covers its parent, if the parent's size has changed.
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
