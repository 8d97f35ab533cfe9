// Enlarges an object until it covers its parent. Backgrounds use this, so that they fill screens of every shape. The
// object's pivot stays where it is. The scale is never below 1.
#pragma once
#include "engine/scene/component.h"

class Cover : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, it belongs to the object of the element around it
  COMPONENT(Cover, Component);

  void activated() override { fit(); }
  void update() override { fit(); }

 private:
  void fit();

  // Covers only the parent's height. On a wide screen, covering the width would make the scenery too large for the
  // objects in front of it. Add `Mirrored`, which fills the room at the sides.
  FIELD(onlyHeight_, bool) = false;

  Vec2 fittedSize_;  // the parent's size when the object was last fitted to it
};
