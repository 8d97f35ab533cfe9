// Makes pictures of heroes, which the game uses as avatars. Each picture is saved as a file in the folder
// "avatars" of the game's data.
//
//   auto& screen = AvatarScreen::Instance();
//   // add the hero to screen.Container(), then:
//   Sprite avatar = co_await screen.Capture(AvatarScreen::GetFileName(helmet, body, skin));
#pragma once
#include "engine/draw/sprite.h"
#include "game/core/singleton_component.h"

class AvatarScreen : public SingletonComponent<AvatarScreen> {
 public:
  COMPONENT(AvatarScreen, Component);

  // The parent object for the hero. It is visible only while Capture runs.
  const Ref<SceneObject>& Container() const { return _container; }
  // Takes a picture of the hero that Container() holds, saves it as a file and returns it. Returns an empty
  // sprite if that fails.
  Task<Sprite> Capture(Text fileName);
  static Text GetFileName(const Text& helmet, const Text& body, const Text& skin) {
    return helmet + "_" + body + "_" + skin + ".png";
  }
  // Returns the picture from a file that Capture has saved before.
  static Sprite CreateSprite(const Text& fileName);

  // A store for pictures that are needed often, so that they needn't be loaded from their files again. AddTemp does
  // nothing if the store already has a picture with this name.
  void AddTemp(const Text& name, const Sprite& sprite) { _temp.emplace(name, sprite); }
  Sprite GetTemp(std::string_view name) const;
  void ClearTemp() { _temp.clear(); }

 private:
  bool SavePicture(const Text& fileName) const;

  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(rtMask, Ref<SceneObject>);  // the part of the screen that the photo shows
  Map<Text, Sprite> _temp;
};
