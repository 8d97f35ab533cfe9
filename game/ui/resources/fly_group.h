// Shows that the player gets something: up to ten icons fly one after the other from one place to another. Each icon
// carries a part of the amount, and hands it to the receiver when it lands.
//
//   makeObject<Fly__group>(icon, _flyContainer, 25, from, to, _flyPrefab, counter, [] { … });
//
// The flight starts at once. The object destroys itself when the flight is over, so nobody has to keep it.
#pragma once
#include <functional>

#include "engine/draw/sprite.h"
#include "engine/motion/tween.h"
#include "engine/template/template.h"
#include "game/ui/resources/fly_reciever.h"

class Image;

class Fly__group : public Object {
 public:
  // The coordinates are world positions. `flyReciever` may be null. `completeAction` runs once: when the last icon
  // has landed, or when the receiver has broken the flight off.
  Fly__group(const Sprite& resSprite, Ref<SceneObject> container, uint64_t qty, Vec2 startCoords, Vec2 finalCoords,
             TemplateOf<Image> spawnPrefab, Ref<IFlyReciever> flyReciever, std::function<void()> completeAction);

  void SetFlyReciever(Ref<IFlyReciever> flyReciever);

 private:
  void Launch(const Sprite& resSprite);
  Tween FlyItem(const Ref<SceneObject>& item, uint64_t share);
  void Land(const Ref<SceneObject>& item, uint64_t share);
  void Complete();
  void Break();
  void CallCompleteAction();

  Ref<SceneObject> container;
  uint64_t qty;
  Vec2 startCoords, finalCoords;  // relative to the container
  TemplateOf<Image> spawnPrefab;
  Ref<IFlyReciever> flyReciever;
  std::function<void()> _completeAction;
  List<Ref<SceneObject>> _items;  // the icons that haven't landed yet
};
