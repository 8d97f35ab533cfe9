// One layer of a location's scenery. It shows a picture that is as wide as the object, and stands on its lower edge.
// On both sides a mirrored copy follows, so that the camera never sees an end.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

class SceneryLayer : public Component {
 public:
  COMPONENT(SceneryLayer, Component);

  void created() override;

 private:
  FIELD(sprite, Sprite);
};
