// One layer of a location's scenery. It shows a picture that is as wide as the object and aligned to its lower
// edge. A mirrored copy on the left and on the right fills the view when the camera moves to the side.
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
