// A simple progress bar: an object that becomes wider.
#pragma once
#include "engine/scene/component.h"

class ProgressBarItem : public Component {
 public:
  COMPONENT(ProgressBarItem, Component);

  // Call it first. It takes the width that the bar has now as the full width. Then it empties the bar.
  void Init();
  // Takes a share from 0 to 1.
  void Set(float value);

 private:
  REQUIRED_FIELD(_progressBar, Ref<SceneObject>);
  FIELD(_progressWidth, float) = 0;
};
