// Shows a level as a row of stars.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

class StarsLevelPad : public Component {
 public:
  COMPONENT(StarsLevelPad, Component);

  void SetLevel(int level);
  void SetNextLevel(int level);  // shows star number `level` hollow, because the player doesn't have it yet
  void Show(bool state);

 private:
  FIELD(_progressSwitch, Ref<SceneObject>);     // the whole row
  FIELD(_itemsSwitch, List<Ref<SceneObject>>);  // the stars
  FIELD(_star, Sprite);                         // only needed if SetNextLevel() is called, like _nextStar
  FIELD(_nextStar, Sprite);
};
