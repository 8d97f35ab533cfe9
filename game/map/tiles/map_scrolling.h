// Scrolls the global map to one of its objects. MapObjectsController is the component that the page uses:
//
//   _mapObjectsController->ScrollToTarget(&place->object(), /*seconds=*/0.2);
#pragma once
#include "engine/motion/tween.h"

class ScrollView;

// Moves the content of a scroll view so that an object comes to the position of `monitor` on the screen.
class ScrollTo : public Component {
 public:
  COMPONENT(ScrollTo, Component);

  // If `seconds` is 0, the content jumps there without an animation.
  void SetTarget(const SceneObject& target, double seconds);
  void destroyed() override { _doAnchor.kill(); }

 private:
  REQUIRED_FIELD(monitor, Ref<SceneObject>);
  REQUIRED_FIELD(scrollRect, Ref<ScrollView>);
  REQUIRED_FIELD(contentPanel, Ref<SceneObject>);
  Tween _doAnchor;
};

// The map's page uses this class instead of ScrollTo, because the object to which it scrolls may be missing.
class MapObjectsController : public Component {
 public:
  COMPONENT(MapObjectsController, Component);

  // Does nothing if `target` is null.
  void ScrollToTarget(const Ref<SceneObject>& target, double seconds) {
    if (target) _scrollTo->SetTarget(*target, seconds);
  }

 private:
  REQUIRED_FIELD(_scrollTo, Ref<ScrollTo>);
};
