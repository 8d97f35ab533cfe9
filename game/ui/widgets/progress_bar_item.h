// A plain bar whose width follows a share.
#pragma once
#include "engine/scene/component.h"

class ProgressBarItem : public Component {
 public:
  COMPONENT(ProgressBarItem, Component);

  void Init();                     // takes the bar's present width as the full one and empties it
  void Set(float value);           // 0 to 1

 private:
  REQUIRED_FIELD(_progressBar, Ref<SceneObject>);
  FIELD(_progressWidth, float) = 0;
};
