// Hides the labels of an object on the global map if a button or panel of the page covers a part of them. So the
// player never sees cut texts. MapLabels does this for all objects. Each label has a MapLabel component.
#pragma once
#include "engine/draw/label.h"
#include "engine/scene/component.h"

// A label above an object of the map: its name plate, its red dot or its bubble.
class MapLabel : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(MapLabel, Component);

  // Returns the rectangle around the visible parts of the label, in world coordinates.
  Box Shown() const;
};

// The name of a place. It is large and bright while something waits there. Then it has a plate, which stands for an
// opponent, or a mark beside it.
class PlaceName : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(PlaceName, Component);

  void update() override;

 private:
  bool IsCalling() const;

  REQUIRED_FIELD(_words, Ref<Label>);
  FIELD(_callingSize, float) = 0;  // of the letters
  FIELD(_calmSize, float) = 0;
  FIELD(_calmTint, Color);  // dims the name if nothing waits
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
