// The first screen of the program. It shows a cover and builds the main scene behind it.
#pragma once
#include "engine/scene/component.h"

class StartScene : public Component {
 public:
  COMPONENT(StartScene, Component);
  void started() override { start(LoadYourAsyncScene()); }

 private:
  Task<> LoadYourAsyncScene();

  FIELD(_loadingSwitch, Ref<SceneObject>);
};
