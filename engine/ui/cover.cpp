#include "engine/ui/cover.h"

DESCRIBE_COMPONENT(Cover);

void Cover::fit() {
  const auto* parent = object().parent();
  if (!parent || parent->size() == fitted_) return;
  fitted_ = parent->size();
  Box own = object().box(), room = parent->box();
  Vec2 pivot = object().localPosition();
  float scale = 1;
  auto reach = [&](float wanted, float has) {
    if (has > 0) scale = std::max(scale, wanted / has);
  };
  if (!onlyHeight_) {
    reach(pivot.x - room.min.x, -own.min.x);
    reach(room.max.x - pivot.x, own.max.x);
  }
  reach(pivot.y - room.min.y, -own.min.y);
  reach(room.max.y - pivot.y, own.max.y);
  object().setScale(scale);
}
