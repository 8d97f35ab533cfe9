// A simple progress bar. It changes the width of an object.
#pragma once
#include "engine/scene/component.h"

class ProgressBarItem : public Component {
 public:
  COMPONENT(ProgressBarItem, Component);

  // Call it once before Set(). It stores the bar's current width as the full width, and then sets the progress to
  // 0.
  void Init();
  // Sets the progress, from 0 to 1.
  void Set(float value);

 private:
  REQUIRED_FIELD(_progressBar, Ref<SceneObject>);
  FIELD(_progressWidth, float) = 0;
};
