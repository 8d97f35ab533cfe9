// The first thing that is seen: a cover that stays until the main scene stands behind it.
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
