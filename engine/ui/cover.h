// Enlarges an object until it covers its parent, whatever shape the screen has. Used for backgrounds. The object
// keeps the place of its pivot, and never gets smaller than it was made.
#pragma once
#include "engine/scene/component.h"

class Cover : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(Cover, Component);

  void activated() override { fit(); }
  void update() override { fit(); }

 private:
  void fit();

  // Covers only the height of the parent. `Mirrored` then fills the room at the sides, so that a wide screen doesn't
  // make the scenery too large for the things in front of it.
  FIELD(onlyHeight_, bool) = false;

  Vec2 fittedSize_;  // the parent's size when the object was last fitted to it
};
