// Marks a button or an object that the guide may point at, by a key.
#pragma once
#include "engine/scene/component.h"

// LATER: the guide, which finds it by its key, lifts it and hears its press.
class GuideTargetArrow : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(GuideTargetArrow, Component);

  static Ref<GuideTargetArrow> Create(SceneObject& object, const Text& key);
  const Text& Key() const { return _targetKey; }

 private:
  FIELD(_targetKey, Text);
};
