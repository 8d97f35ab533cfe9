// Moves its object to another object, or to a point in the world. The movement starts when the object is created.
#pragma once
#include "engine/motion/curve.h"
#include "engine/scene/component.h"

class AnimateMoveTo : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(AnimateMoveTo, Component);

  // Plays the movement again from its first starting position.
  void startAnim();
  // Sets the point to which the object moves. Call it before the movement begins, for example right after creating
  // the object. If moveToThisObject is set, the object moves there instead.
  void finalDestination(Vec2 worldPosition) { endPosition = worldPosition; }

  void started() override { startAnim(); }
  void update() override;

 private:
  Task<> Begin();

  FIELD(moveToThisObject, Ref<SceneObject>);  // the goal; replaces the point of finalDestination()
  FIELD(destroyAtFinalDistination, bool) = false;
  FIELD(startDelaySec, float) = 0;
  FIELD(ac, Curve);                           // how much of the way is done at which time, both from 0 to 1
  FIELD(animationTime, float) = 2;            // seconds

  Vec2 startPosition, endPosition;
  double timer = 0;       // seconds since the movement began
  bool arePositionsKnown = false;
  bool goToDestination = false;
};
