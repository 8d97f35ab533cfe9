// Flies from where it stands to another thing.
#pragma once
#include "engine/motion/curve.h"
#include "engine/scene/component.h"

class AnimateMoveTo : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(AnimateMoveTo, Component);

  void startAnim();                                        // once more, from the same place
  void finalDestination(Vec2 worldPosition) { endPosition = worldPosition; }

  void started() override { startAnim(); }
  void update() override;

 private:
  Task<> Begin();

  FIELD(moveToThisObject, Ref<SceneObject>);
  FIELD(destroyAtFinalDistination, bool) = false;
  FIELD(startDelaySec, float) = 0;
  FIELD(ac, Curve);
  FIELD(animationTime, float) = 2;

  Vec2 startPosition, endPosition;
  double timer = 0;
  bool isPlaced = false, goToDestination = false;
};
