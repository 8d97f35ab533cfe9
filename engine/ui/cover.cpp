#include "engine/ui/cover.h"

DESCRIBE_COMPONENT(Cover);

namespace {
// Returns the scale that an object needs to reach its parent's edge in one direction, such as up or left. `ownLength`
// is how far the object reaches in this direction now. Both lengths are measured from the object's pivot. If the
// object is large enough, returns 1.
float scaleToReach(float distanceToParentEdge, float ownLength) {
  if (ownLength <= 0) return 1;
  return std::max(1.f, distanceToParentEdge / ownLength);
}
}  // namespace

// Scales the object so that it covers its parent, if the parent's size has changed.
void Cover::fit() {
  const auto* parent = object().parent();
  if (!parent || parent->size() == fittedSize_) return;
  fittedSize_ = parent->size();

  // Both boxes are measured from the object's pivot. The edges on the left and at the bottom have negative
  // coordinates, so their distance from the pivot is -x or -y.
  Vec2 pivot = object().localPosition();
  Box own = object().box();
  Box parentBox{parent->box().min - pivot, parent->box().max - pivot};

  float scaleToBottom = scaleToReach(-parentBox.min.y, -own.min.y);
  float scaleToTop = scaleToReach(parentBox.max.y, own.max.y);
  float scaleToLeft = scaleToReach(-parentBox.min.x, -own.min.x);
  float scaleToRight = scaleToReach(parentBox.max.x, own.max.x);

  float scale = std::max(scaleToBottom, scaleToTop);
  if (!onlyHeight_) scale = std::max({scale, scaleToLeft, scaleToRight});
  object().setScale(scale);
}
