// While a fixed button or panel of the map lies over a part of a place's name, dot or bubble, they all fade away: no
// cut word looks out beside it.
#pragma once
#include "engine/scene/component.h"

// One of them.
class MapLabel : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(MapLabel, Component);

  Box Shown() const;                                       // around all that it shows, in the world
};

class MapLabels : public Component {
 public:
  COMPONENT(MapLabels, Component);

  void update() override;

 private:
  REQUIRED_FIELD(_places, Ref<SceneObject>);
  REQUIRED_FIELD(_fixed, List<Ref<SceneObject>>);          // with all buttons and panels below them
};
