// MapLabels makes sure that the player never sees a cut text on the global map. It hides the labels of an object if
// a button or panel covers a part of them. In the templates, each label needs a MapLabel component.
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

// The name of a place on the map. While something waits for the player at this place, the name is large and bright.
// An opponent also puts a plate behind the name. Other news put a mark beside the name.
class PlaceName : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(PlaceName, Component);

  void update() override;

 private:
  bool IsCalling() const;

  REQUIRED_FIELD(_words, Ref<Label>);
  FIELD(_callingSize, float) = 0;  // the size of the letters while something waits at the place
  FIELD(_calmSize, float) = 0;     // their size while nothing waits there
  FIELD(_calmTint, Color);         // dims the name while nothing waits there
};

// Fades out all labels of an object when a button or a panel begins to cover one of them, and fades them in again
// when none is covered. If an edge of the screen would cut a label, the label moves sideways.
class MapLabels : public Component {
 public:
  COMPONENT(MapLabels, Component);

  void update() override;

 private:
  REQUIRED_FIELD(_places, Ref<SceneObject>);               // the parent of all objects of the map
  REQUIRED_FIELD(_fixed, List<Ref<SceneObject>>);          // contain the buttons and panels that may cover labels
};
