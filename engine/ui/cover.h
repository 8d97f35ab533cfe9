// Lets a picture cover its parent, whatever shape the screen has: it grows as much as it must, around its pivot, which
// stays where it is. It never gets smaller than it was made. With `onlyHeight` its sides are left to `Mirrored`, so
// that on a tablet what stands in it isn't too large for the things before it.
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

  FIELD(onlyHeight_, bool) = false;
  Vec2 fitted_;                        // the parent's size for which it was last done
};
