#include "game/ui/widgets/rectangles.h"

#include "engine/draw/screen.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "game/core/misc.h"

namespace {
enum class Edge { low, high };  // on the x axis, left and right; on the y axis, bottom and top

// Moves one edge of an object. The opposite edge doesn't move. `offset` is the distance from the edge's anchor:
// 50 puts the left edge 50 units to the right of it.
void SetEdge(SceneObject& rt, float Vec2::* axis, Edge edge, float offset) {
  auto placement = rt.placement();
  float pivot = placement.pivot.*axis;
  float& position = placement.position.*axis;
  float& size = placement.size.*axis;

  float low = position - pivot * size;
  float high = low + size;
  if (edge == Edge::low) low = offset;
  else high = offset;

  size = high - low;
  position = low + pivot * size;
  rt.place(placement);
}

// Returns the place where a sideways scroll animation towards the target would stop, so that an object can be put
// there at once. Each step of the animation covers a fifth of the distance that is left. The last step ends close
// to the target's x, and y doesn't matter, because the object moves sideways.
Vec2 EndOfScroll(Vec2 position, Vec2 target) {
  constexpr float closeEnough = 10;
  constexpr float shareOfStep = 0.2f;

  while (std::abs(target.x - position.x) > closeEnough) {
    Vec2 next = position + (target - position) * shareOfStep;
    if (next == position) break;  // with very large numbers, a step may be too small to change anything
    position = next;
  }
  return position;
}
}  // namespace

// A positive number always moves the edge inwards. For the right and the upper edge, this is the negative direction.
void RectTransformExtensions::SetLeft(SceneObject& rt, float left) { SetEdge(rt, &Vec2::x, Edge::low, left); }
void RectTransformExtensions::SetRight(SceneObject& rt, float right) { SetEdge(rt, &Vec2::x, Edge::high, -right); }
void RectTransformExtensions::SetTop(SceneObject& rt, float top) { SetEdge(rt, &Vec2::y, Edge::high, -top); }
void RectTransformExtensions::SetBottom(SceneObject& rt, float bottom) { SetEdge(rt, &Vec2::y, Edge::low, bottom); }

// Returns whether the upper or the lower edge of the object is on the screen.
bool RectTransformExtensions::IsScreenSpaceY(const SceneObject& rt) {
  const auto& screen = Screen::current();
  auto isOnScreen = [&](Vec2 corner) {
    float y = screen.toPixels(corner).y;
    return y > 0 && y < screen.pixels().y;
  };
  return isOnScreen(rt.worldBox().min) || isOnScreen(rt.worldBox().max);
}

// Adds a margin at the left and the right side of the object, but only on a phone with a long screen that is held
// sideways.
void Misc::fixSizeForSafeArea(const Ref<SceneObject>& container) {
  bool isPhone = Screen::current().isFull;  // on a computer, the game runs in a window
  if (!container || !isPhone || isNarrowScreen()) return;

  constexpr float inset = 50;
  RectTransformExtensions::SetLeft(*container, inset);
  RectTransformExtensions::SetRight(*container, inset);
}

// Moves the object at once to the place where a scroll animation would end. So if an animation towards the same
// target follows, the object doesn't move again.
void Misc::CalculateScrollToPosition(SceneObject& moved, Vec2 target) {
  moved.setLocalPosition(EndOfScroll(moved.localPosition(), target));
}

void Misc::AlignSlotInGrid(const SceneObject& slot, ScrollView& scroll, const Grid& grid) {
  int columns = std::max(grid.columns(), 1);
  int row = static_cast<int>(slot.siblingIndex()) / columns;
  float rowBottom = static_cast<float>(row + 1) * grid.cell().y;

  bool isBelowView = rowBottom > scroll.viewSize().y;
  if (!isBelowView) return;

  // localPosition() is the height of the grid's upper edge above the middle of the view. If it is `rowBottom`, the
  // lower edge of the row is in the middle.
  float distance = rowBottom - scroll.content().localPosition().y;
  scroll.setContentPosition(scroll.contentPosition() + Vec2{0, distance});
}
