/*
 * Works out scroll positions from the boxes of the laid-out entries, then jumps or tweens the
 * content to them. Both moves share one tween, so a new move replaces the old.
 */
#include "game/events/list_scroller.h"

#include "engine/motion/changes.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"

DESCRIBE_COMPONENT(ListScroller);

namespace {
constexpr double scrollSeconds = 2;
}

ScrollView& ListScroller::View() const { return *get<ScrollView>(); }

float ListScroller::PositionOfTop(const SceneObject& part) const {
  layoutNow();  // the entries may have been created just now

  const auto& content = View().content();
  float worldDistance = content.worldBox().max.y - part.worldBox().max.y;
  return worldDistance / content.worldScale().y;
}

float ListScroller::PositionOfMiddle(const SceneObject& part) const {
  float top = PositionOfTop(part);
  float spaceAbove = (View().viewSize().y - part.size().y) / 2;
  // Top 500, view 700 and entry 100 leave 300 above, so the result is 200. For the first entries
  // it can fall below 0.
  return top - spaceAbove;
}

void ListScroller::JumpTo(float position) {
  _doLocalmove.kill();
  View().jumpTo(position);
}

void ListScroller::ScrollTo(float position) {
  _doLocalmove.kill();
  View().onDragBegin.add(this, [this] { _doLocalmove.kill(); });
  _doLocalmove = moveYTo(View().content(), View().withinEnds(position), scrollSeconds);
}
