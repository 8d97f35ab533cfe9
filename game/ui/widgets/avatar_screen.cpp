#include "game/ui/widgets/avatar_screen.h"

#include <filesystem>

#include "engine/draw/renderer.h"
#include "engine/files/files.h"

DESCRIBE_COMPONENT(AvatarScreen);

namespace {
const Text folder = "avatars/";
}

// Shows the hero for one frame and saves the part of the screen where the hero is.
Task<Sprite> AvatarScreen::Capture(Text fileName) {
  if (!isSafeFileName(fileName)) co_return Sprite();

  _container->setActive(true);
  AtScopeExit hide([container = _container] {
    if (container) container->setActive(false);
  });
  co_await endOfFrame();  // so that the hero is ready to be drawn

  bool isSaved = SavePicture(fileName);
  co_return isSaved ? CreateSprite(fileName) : Sprite();
}

bool AvatarScreen::SavePicture(const Text& fileName) const {
  std::error_code error;  // if the folder can't be created, savePart fails
  std::filesystem::create_directories(dataFolder() + "/" + folder, error);

  auto* renderer = Renderer::current();
  return renderer && renderer->savePart(dataFile(folder + fileName), *_container, *rtMask);
}

Sprite AvatarScreen::CreateSprite(const Text& fileName) {
  addSpriteFolder(dataFolder());
  return Sprite(folder + fileName);
}

Sprite AvatarScreen::GetTemp(std::string_view name) const {
  auto found = _temp.find(name);
  return found != _temp.end() ? found->second : Sprite();
}
