// One picture of a location's scenery, as wide as its object and standing on its lower edge. It goes on to both sides
// in mirror images, however far the camera looks.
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
