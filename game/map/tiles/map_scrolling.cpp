#include "game/map/tiles/map_scrolling.h"

#include "engine/motion/changes.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"

DESCRIBE_COMPONENT(ScrollTo);
DESCRIBE_COMPONENT(MapObjectsController);

void ScrollTo::SetTarget(const SceneObject& target, double seconds) {
  layoutNow();
  auto toView = scrollRect->object().toWorld().inverse();
  Vec2 goal = contentPanel->position() + toView * monitor->worldPosition() - toView * target.worldPosition();
  // The map lies in the middle of its view, and its edges never come into sight.
  Vec2 reach = (contentPanel->size() - scrollRect->viewSize()) / 2;
  goal = {std::max(std::min(goal.x, reach.x), -reach.x), std::max(std::min(goal.y, reach.y), -reach.y)};
  _doAnchor.kill();
  scrollRect->stop();
  if (seconds <= 0) contentPanel->setPosition(goal);
  else if (!samePlace(goal, contentPanel->position())) _doAnchor = moveTo(contentPanel, goal, seconds);
}
