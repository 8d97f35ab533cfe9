// Brings a place of the map to one point of the screen, at once or gliding.
#pragma once
#include "engine/motion/tween.h"

class ScrollView;

class ScrollTo : public Component {
 public:
  COMPONENT(ScrollTo, Component);

  void SetTarget(const SceneObject& target, double seconds);
  void destroyed() override { _doAnchor.kill(); }

 private:
  REQUIRED_FIELD(monitor, Ref<SceneObject>);
  REQUIRED_FIELD(scrollRect, Ref<ScrollView>);
  REQUIRED_FIELD(contentPanel, Ref<SceneObject>);
  Tween _doAnchor;
};

class MapObjectsController : public Component {
 public:
  COMPONENT(MapObjectsController, Component);

  void ScrollToTarget(const Ref<SceneObject>& target, double seconds) {
    if (target) _scrollTo->SetTarget(*target, seconds);
  }

 private:
  REQUIRED_FIELD(_scrollTo, Ref<ScrollTo>);
};
