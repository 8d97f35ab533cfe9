// Hides the labels of an object on the global map if a button or panel of the page covers a part of them. So the
// player never sees cut texts. MapLabels does this for all objects. Each label has a MapLabel component.
#pragma once
#include "engine/scene/component.h"

// A label above an object of the map: its name plate, its red dot or its bubble.
class MapLabel : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(MapLabel, Component);

  // Returns the rectangle around the visible parts of the label, in world coordinates.
  Box Shown() const;
};

// Fades out all labels of an object when a button or a panel begins to cover one of them. Fades them in again
// when they are all uncovered. The edge of the screen pushes labels instead of cutting them.
class MapLabels : public Component {
 public:
  COMPONENT(MapLabels, Component);

  void update() override;

 private:
  REQUIRED_FIELD(_places, Ref<SceneObject>);               // the parent of all objects of the map
  REQUIRED_FIELD(_fixed, List<Ref<SceneObject>>);          // the buttons and panels inside these may cover labels
};
