// Takes a photo of a hero's avatar, and keeps it as a file in the data folder.
#pragma once
#include "engine/draw/sprite.h"
#include "game/core/singleton_component.h"

class AvatarScreen : public SingletonComponent<AvatarScreen> {
 public:
  COMPONENT(AvatarScreen, Component);

  // Where the avatar is put; hidden but for the moment of a photo.
  const Ref<SceneObject>& Container() const { return _container; }
  // None when nothing can draw, or the file can't be written.
  Task<Sprite> Capture(Text fileName);
  static Text GetFileName(const Text& helmet, const Text& body, const Text& skin) {
    return helmet + "_" + body + "_" + skin + ".png";
  }
  static Sprite CreateSprite(const Text& fileName);

  // Photos at hand; the first of a name stays.
  void AddTemp(const Text& name, const Sprite& sprite) { _temp.emplace(name, sprite); }
  Sprite GetTemp(std::string_view name) const;
  void ClearTemp() { _temp.clear(); }

 private:
  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(rtMask, Ref<SceneObject>);      // what the photo shows
  Map<Text, Sprite> _temp;
};
