// Shows a level as a row of stars.
#pragma once
#include "engine/scene/component.h"

class StarsLevelPad : public Component {
 public:
  COMPONENT(StarsLevelPad, Component);

  void SetLevel(int level);
  void SetNextLevel(int level);  // shows star number `level` pale, because the player doesn't have it yet
  void Show(bool state);

 private:
  FIELD(_progressSwitch, Ref<SceneObject>);     // the whole row
  FIELD(_itemsSwitch, List<Ref<SceneObject>>);  // the stars
};
