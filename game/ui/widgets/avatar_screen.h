// Takes photos of heroes, which are used as avatars. Each photo is a file in the folder "avatars" of the game's data.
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

  // The parent for the hero. It is visible only while a photo is taken.
  const Ref<SceneObject>& Container() const { return _container; }
  // Returns an empty sprite if the photo can't be taken or saved.
  Task<Sprite> Capture(Text fileName);
  static Text GetFileName(const Text& helmet, const Text& body, const Text& skin) {
    return helmet + "_" + body + "_" + skin + ".png";
  }
  // Returns the photo in an existing file.
  static Sprite CreateSprite(const Text& fileName);

  // Photos that are kept in memory. If there is one of this name already, it stays.
  void AddTemp(const Text& name, const Sprite& sprite) { _temp.emplace(name, sprite); }
  Sprite GetTemp(std::string_view name) const;
  void ClearTemp() { _temp.clear(); }

 private:
  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(rtMask, Ref<SceneObject>);  // the part of the screen that the photo shows
  Map<Text, Sprite> _temp;
};
