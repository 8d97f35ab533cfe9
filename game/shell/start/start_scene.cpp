#include "game/shell/start/start_scene.h"

#include "engine/template/template.h"
#include "game/shell/start/loader_controller.h"

DESCRIBE_COMPONENT(StartScene);

namespace {
constexpr const char* mainScene = "Prefabs/MainScene";
}

// Creates the main scene behind this start screen. While the scene is created, nothing is drawn. So the function
// first waits one frame, so that the start screen appears.
Task<> StartScene::LoadYourAsyncScene() {
  co_await nextFrame();
  auto scene = Template(mainScene).instantiate(object().parent());
  object().moveLast();  // stays above the main scene
  scene->add<LoaderController>();
  if (_loadingSwitch) _loadingSwitch->setActive(false);
}
