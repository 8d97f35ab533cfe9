// A gain on its way: up to ten icons fly one after the other from where it appeared to whoever receives it, and each
// brings its share. It begins when it is made, and lives by itself until it ends:
//
//   makeObject<Fly__group>(icon, _flyContainer, 25, from, to, _flyPrefab, counter, [] { … });
#pragma once
#include <functional>

#include "engine/draw/sprite.h"
#include "engine/motion/tween.h"
#include "engine/template/template.h"
#include "game/ui/resources/fly_reciever.h"

class Image;

class Fly__group : public Object {
 public:
  // Places are in the world. The action runs once: after the last icon, or when the receiver breaks the flight.
  Fly__group(const Sprite& resSprite, Ref<SceneObject> container, uint64_t qty, Vec2 startCoords, Vec2 finalCoords,
             TemplateOf<Image> spawnPrefab, Ref<IFlyReciever> flyReciever, std::function<void()> completeAction);

  void SetFlyReciever(Ref<IFlyReciever> flyReciever);

 private:
  void Launch(const Sprite& resSprite);
  Tween FlyItem(const Ref<SceneObject>& item, uint64_t share);
  void Land(const Ref<SceneObject>& item, uint64_t share);
  void Complete();
  void Break();

  Ref<SceneObject> container;
  uint64_t qty;
  Vec2 startCoords, finalCoords;                 // in the container
  TemplateOf<Image> spawnPrefab;
  Ref<IFlyReciever> flyReciever;
  std::function<void()> _completeAction;
  List<Ref<SceneObject>> _items;                 // still in the air
};
