// Components that change how everything below their object is drawn.
#pragma once
#include "engine/draw/colored.h"

// Shows what is below only within the object's rectangle. Objects that lie far outside of it, measured by their own
// rectangle, are skipped with all their contents.
class Clip : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(Clip, Component);
  void draw(DrawList& list) override;
};

// Multiplies the colours of all that is below: a locked slot, a pressed button, a dialog that fades.
class Tint : public Colored {
 public:
  static constexpr bool joinsParent = true, comesFirst = true;
  COMPONENT(Tint, Colored);
  void draw(DrawList& list) override;
};

// The sorting numbers of all objects below count among each other, however deep they lie; elsewhere they order
// siblings.
class SortingRoot : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(SortingRoot, Component);
  void draw(DrawList& list) override;
};

// A window in the interface onto living objects of the world: they hang below its stage, which turns world units into
// pixels, and are cut off at the window's edge.
class CameraView : public Component {
 public:
  COMPONENT(CameraView, Component);

  SceneObject& stage();                          // its origin is the window's middle

  void created() override;
  void draw(DrawList& list) override;

 private:
  FIELD(pixelsPerUnit_, float) = 64;
  Ref<SceneObject> stage_;
};
