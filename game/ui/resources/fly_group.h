// An animation for an award: a group of up to ten icons flies, one after the other, for example from a chest to the
// counter of coins. The amount is divided among the icons. When an icon arrives, its part is added to the receiver.
//
//   makeObject<Fly__group>(coinIcon, _flyContainer, /*qty=*/25, chest->worldPosition(), counter->IconPosition(),
//                          _flyPrefab, /*flyReciever=*/counter, /*completeAction=*/[] { … });
//
// The animation starts at once. The object destroys itself at the end, so the caller needn't store it.
#pragma once
#include <functional>

#include "engine/draw/sprite.h"
#include "engine/motion/tween.h"
#include "engine/template/template.h"
#include "game/ui/resources/fly_reciever.h"

class Image;

class Fly__group : public Object {
 public:
  // `qty` is the amount that all icons together add to the receiver. `flyReciever` may be null.
  // The icons fly from `startCoords` to `finalCoords`, which are world positions.
  // `completeAction` runs once: when the last icon has arrived, or when the receiver has been hidden or destroyed
  // before.
  Fly__group(const Sprite& resSprite, Ref<SceneObject> container, uint64_t qty, Vec2 startCoords, Vec2 finalCoords,
             TemplateOf<Image> spawnPrefab, Ref<IFlyReciever> flyReciever, std::function<void()> completeAction);

 private:
  void SetFlyReciever(Ref<IFlyReciever> flyReciever);
  void Launch(const Sprite& resSprite);
  Ref<SceneObject> CreateIcon(const Sprite& resSprite);
  Tween FlyItem(const Ref<SceneObject>& item, uint64_t share);
  void Land(const Ref<SceneObject>& item, uint64_t share);
  void Complete();
  void Break();
  void CallCompleteAction();

  Ref<SceneObject> container;
  uint64_t qty;
  Vec2 startCoords, finalCoords;  // relative to the container, unlike the parameters of the constructor
  TemplateOf<Image> spawnPrefab;
  Ref<IFlyReciever> flyReciever;
  std::function<void()> _completeAction;
  List<Ref<SceneObject>> _items;  // the icons that haven't landed yet
};
