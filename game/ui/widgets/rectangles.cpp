#include "game/ui/widgets/rectangles.h"

#include "engine/draw/screen.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "game/core/extensions.h"

namespace {
// An edge's offset from its anchor, along one axis; `edge` is 0 for the lower one and 1 for the upper.
void SetOffset(SceneObject& rt, float Vec2::* axis, float edge, float offset) {
  auto [anchorMin, anchorMax, pivot, position, size, scale, rotation] = rt.placement();
  float change = offset - (position.*axis + (edge - pivot.*axis) * size.*axis);
  size.*axis += edge == 0 ? -change : change;
  position.*axis += change * (edge == 0 ? 1 - pivot.*axis : pivot.*axis);
  rt.place({anchorMin, anchorMax, pivot, position, size, scale, rotation});
}
}  // namespace

void RectTransformExtensions::SetLeft(SceneObject& rt, float left) { SetOffset(rt, &Vec2::x, 0, left); }
void RectTransformExtensions::SetRight(SceneObject& rt, float right) { SetOffset(rt, &Vec2::x, 1, -right); }
void RectTransformExtensions::SetTop(SceneObject& rt, float top) { SetOffset(rt, &Vec2::y, 1, -top); }
void RectTransformExtensions::SetBottom(SceneObject& rt, float bottom) { SetOffset(rt, &Vec2::y, 0, bottom); }

bool RectTransformExtensions::IsScreenSpaceY(const SceneObject& rt) {
  const auto& screen = Screen::current();
  auto isSeen = [&](Vec2 corner) {
    return screen.toPixels(corner).y > 0 && screen.toPixels(corner).y < screen.pixels().y;
  };
  return isSeen(rt.worldBox().min) || isSeen(rt.worldBox().max);
}

void Misc::fixSizeForSafeArea(const Ref<SceneObject>& container) {
  constexpr float inset = 50;
  if (!container || !Screen::current().isFull || isNarrowScreen()) return;
  RectTransformExtensions::SetLeft(*container, inset);
  RectTransformExtensions::SetRight(*container, inset);
}

void Misc::CalculateScrollToPosition(SceneObject& moved, Vec2 target) {
  constexpr float near = 10, step = 0.2f;
  auto place = moved.localPosition();
  while (std::abs(place.x - target.x) > near) {
    auto next = place + (target - place) * step;
    if (std::exchange(place, next) == next) break;
  }
  moved.setLocalPosition(place);
}

void Misc::AlignSlotInGrid(const SceneObject& slot, ScrollView& scroll, const Grid& grid) {
  auto row = static_cast<int>(slot.siblingIndex()) / std::max(grid.columns(), 1);
  float rowBottom = static_cast<float>(row + 1) * grid.cell().y;
  if (scroll.viewSize().y < rowBottom) scroll.setContentPosition({scroll.contentPosition().x, rowBottom});
}
