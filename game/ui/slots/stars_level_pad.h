// A row of stars, as many lit as something has levels.
#pragma once
#include "engine/scene/component.h"

class StarsLevelPad : public Component {
 public:
  COMPONENT(StarsLevelPad, Component);

  void SetLevel(int level);
  void Show(bool state);

 private:
  FIELD(_progressSwitch, Ref<SceneObject>);
  FIELD(_itemsSwitch, List<Ref<SceneObject>>);
};
