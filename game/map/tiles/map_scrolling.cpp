#include "game/map/tiles/map_scrolling.h"

#include "engine/motion/changes.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"

DESCRIBE_COMPONENT(ScrollTo);
DESCRIBE_COMPONENT(MapObjectsController);

// Scrolls the map until `target` is at the point on the screen that the object `monitor` marks. If the map's
// edges don't allow this, scrolls as far as possible.
void ScrollTo::SetTarget(const SceneObject& target, double seconds) {
  layoutNow();  // updates the positions that are compared here

  auto toView = scrollRect->object().toWorld().inverse();
  Vec2 wantedPoint = toView * monitor->worldPosition();
  Vec2 presentPoint = toView * target.worldPosition();
  Vec2 position = WithinEdges(contentPanel->position() + (wantedPoint - presentPoint));

  _doAnchor.kill();  // the animation of an earlier call
  scrollRect->stop();

  if (seconds <= 0) {
    contentPanel->setPosition(position);
    return;
  }
  bool isThere = samePlace(position, contentPanel->position());
  if (!isThere) _doAnchor = moveTo(contentPanel, position, seconds);
}

// Returns `position`, moved only as far as necessary so that no edge of the map is visible.
Vec2 ScrollTo::WithinEdges(Vec2 position) const {
  // At position 0, the map is centred in the view. Example: the map is 1000 wide and the view 400. Then the map
  // can move by 300 to each side before its edge becomes visible.
  Vec2 limit = (contentPanel->size() - scrollRect->viewSize()) / 2;
  return {std::max(std::min(position.x, limit.x), -limit.x), std::max(std::min(position.y, limit.y), -limit.y)};
}
