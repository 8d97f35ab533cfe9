// Components that change how everything below their object is drawn. In a template, the tags <Clip/>, <Tint/> and
// <SortingRoot/> create no object of their own, but change the object around them. This one cuts off its image:
//
//   <Object size="300 200"><Clip/><Image sprite="frames/panel" size="500 500"/></Object>
#pragma once
#include "engine/draw/colored.h"

// Cuts off everything below that reaches beyond the object's rectangle. Objects far outside of the rectangle are
// skipped with all that is below them, so a long list costs no more than its visible part.
class Clip : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(Clip, Component);
  void draw(DrawList& list) override;
};

// Multiplies the colours of the object and of everything below it, for example to darken a locked slot or a
// pressed button, or to fade in a dialog.
class Tint : public Colored {
 public:
  static constexpr bool joinsParent = true;
  static constexpr bool comesFirst = true;  // so that it also tints the other components of its object
  COMPONENT(Tint, Colored);
  void draw(DrawList& list) override;
};

// Sorts all objects below it by their sorting numbers, even if they have different parents. Without a
// SortingRoot, a sorting number only decides the order among siblings.
class SortingRoot : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(SortingRoot, Component);
  void draw(DrawList& list) override;
};

// A window in the interface that shows objects made for the world, such as the player's hero in a dialog. Add
// them to its stage(), which scales world units to pixels. What reaches beyond the object's rectangle is cut off.
class CameraView : public Component {
 public:
  COMPONENT(CameraView, Component);

  SceneObject& stage();  // its origin is the middle of the window

  void created() override;
  void draw(DrawList& list) override;

 private:
  FIELD(pixelsPerUnit_, float) = 64;
  Ref<SceneObject> stage_;
};
