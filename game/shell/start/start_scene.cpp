#include "game/shell/start/start_scene.h"

#include "engine/template/template.h"
#include "game/shell/start/loader_controller.h"

DESCRIBE_COMPONENT(StartScene);

namespace {
constexpr const char* mainScene = "Prefabs/MainScene";
}

// Waits one frame, so that the cover is drawn first. The program doesn't draw while it builds the main scene.
Task<> StartScene::LoadYourAsyncScene() {
  co_await nextFrame();
  auto scene = Template(mainScene).instantiate(object().parent());
  object().moveLast();  // stays above the main scene
  scene->add<LoaderController>();
  if (_loadingSwitch) _loadingSwitch->setActive(false);
}
