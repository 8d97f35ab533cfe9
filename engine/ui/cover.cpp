#include "engine/ui/cover.h"

DESCRIBE_COMPONENT(Cover);

namespace {
// Returns the scale at which an edge of an object reaches the same edge of its parent; 1 if it already does. Both
// distances are measured from the object's pivot, which stays where it is.
float scaleToReach(float parentEdge, float ownEdge) {
  if (ownEdge <= 0) return 1;
  return std::max(1.f, parentEdge / ownEdge);
}
}  // namespace

// Scales the object so that it covers its parent, if the parent's size has changed.
void Cover::fit() {
  const auto* parent = object().parent();
  if (!parent || parent->size() == fittedSize_) return;
  fittedSize_ = parent->size();

  Box own = object().box();
  Box outer = parent->box();
  Vec2 pivot = object().localPosition();

  float scaleToBottom = scaleToReach(pivot.y - outer.min.y, -own.min.y);
  float scaleToTop = scaleToReach(outer.max.y - pivot.y, own.max.y);
  float scaleToLeft = scaleToReach(pivot.x - outer.min.x, -own.min.x);
  float scaleToRight = scaleToReach(outer.max.x - pivot.x, own.max.x);

  float scale = std::max(scaleToBottom, scaleToTop);
  if (!onlyHeight_) scale = std::max({scale, scaleToLeft, scaleToRight});
  object().setScale(scale);
}
