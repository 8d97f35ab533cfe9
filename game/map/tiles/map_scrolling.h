// Scrolls the global map to one of its objects. MapObjectsController is the component that the page uses:
//
//   _mapObjectsController->ScrollToTarget(&place->object(), /*seconds=*/0.2);
#pragma once
#include "engine/motion/tween.h"

class ScrollView;

// Scrolls a scroll view until one of the objects in it is at the position of `monitor`, which marks a point on
// the screen.
class ScrollTo : public Component {
 public:
  COMPONENT(ScrollTo, Component);

  // Scrolls to `target`. If `seconds` is 0, this happens at once and without an animation.
  void SetTarget(const SceneObject& target, double seconds);
  void destroyed() override { _doAnchor.kill(); }

 private:
  Vec2 WithinEdges(Vec2 position) const;

  REQUIRED_FIELD(monitor, Ref<SceneObject>);
  REQUIRED_FIELD(scrollRect, Ref<ScrollView>);
  REQUIRED_FIELD(contentPanel, Ref<SceneObject>);
  Tween _doAnchor;
};

// The component of the map page that scrolls the map. ScrollToTarget() does nothing if `target` is null.
class MapObjectsController : public Component {
 public:
  COMPONENT(MapObjectsController, Component);

  void ScrollToTarget(const Ref<SceneObject>& target, double seconds) {
    if (target) _scrollTo->SetTarget(*target, seconds);
  }

 private:
  REQUIRED_FIELD(_scrollTo, Ref<ScrollTo>);
};
