#include "game/ui/widgets/avatar_screen.h"

#include <filesystem>

#include "engine/draw/renderer.h"
#include "engine/files/files.h"

DESCRIBE_COMPONENT(AvatarScreen);

namespace {
const Text folder = "avatars/";
}

Task<Sprite> AvatarScreen::Capture(Text fileName) {
  if (!isSafeFileName(fileName)) co_return Sprite();
  _container->setActive(true);
  AtScopeExit hide([container = _container] {
    if (container) container->setActive(false);
  });
  co_await endOfFrame();
  std::error_code error;
  std::filesystem::create_directories(dataFolder() + "/" + folder, error);
  auto* renderer = Renderer::current();
  co_return renderer && renderer->savePart(dataFile(folder + fileName), *_container, *rtMask) ? CreateSprite(fileName)
                                                                                              : Sprite();
}

Sprite AvatarScreen::CreateSprite(const Text& fileName) {
  addSpriteFolder(dataFolder());
  return Sprite(folder + fileName);
}

Sprite AvatarScreen::GetTemp(std::string_view name) const {
  auto found = _temp.find(name);
  return found != _temp.end() ? found->second : Sprite();
}
