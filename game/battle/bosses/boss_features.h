// The tags below an opponent's health bar. They show the elements that the opponent resists, and the element that
// does double damage to a boss. A tag shakes when the player hits with its element. If the player has the
// artifact "shackles", a boss's resistances don't work in the first turns, and their tags are hidden.
//
//   features->Init();
//   features->SetResistPercent(50);                                         // before the tags, which show it
//   features->ActivateFeatures(BossFeaturesType::resist, FigureType::ice);  // for each element of a new opponent
//   features->LockBossResist(2);                                            // with "shackles": for two turns
//   features->Hit(FigureType::ice);                                         // for each hit of the player
//   features->OnTurn();                                                     // after each turn of the player
//   features->DeactivateAll();                                              // before the next opponent
#pragma once
#include "engine/motion/tween.h"
#include "game/core/enums.h"
#include "game/core/memory_pool.h"

class Image;
class Label;

class BossFeaturesItem : public PoolItem {
 public:
  using Pool = MemoryPool<BossFeaturesItem>;
  COMPONENT(BossFeaturesItem, PoolItem);

  void Init(BossFeaturesType type, FigureType element, int resistPercent);
  void ShowName(bool state);
  void Lock(bool state);
  void Hit(FigureType element);
  BossFeaturesType FeaturesType() const { return _type; }
  bool WorksFor(FigureType element) const { return element == _figureType && !_isLock; }

 private:
  void ShowParts();
  float Width() const;

  REQUIRED_FIELD(nameText, Ref<Label>);
  REQUIRED_FIELD(_moreSign, Ref<SceneObject>);             // a "&" in place of the name
  REQUIRED_FIELD(iconImage, Ref<Image>);
  REQUIRED_FIELD(_contant, Ref<SceneObject>);
  REQUIRED_FIELD(_lockSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_unlockSwitch, Ref<SceneObject>);

  FigureType _figureType = FigureType::none;
  BossFeaturesType _type = BossFeaturesType::resist;
  bool _hasName = true;  // the first tag of its type
  bool _isLock = false;
  Tween _doShake;
};

class BossFeatures : public Component {
 public:
  COMPONENT(BossFeatures, Component);

  void Init();                                                       // creates some tags in advance
  void SetResistPercent(int percent) { _resistPercent = percent; }   // of the damage that a resistance takes off
  void ActivateFeatures(BossFeaturesType type, FigureType element);  // adds a tag
  void DeactivateAll();                                              // removes all tags
  void LockBossResist(int turns);
  void OnTurn();
  void Hit(FigureType element);
  // Returns by which factor the features change the damage of this element: 0.5 if the opponent resists 50 %.
  double DamageFactor(FigureType element) const;

 private:
  void LockResists(bool state);

  REQUIRED_FIELD(containerFeatures, Ref<SceneObject>);
  FIELD(itemPrefab, Template);

  Keep<BossFeaturesItem::Pool> _pool = makeObject<BossFeaturesItem::Pool>();
  List<Ref<BossFeaturesItem>> _activeFeatures;
  int _turnLock = 0;
  int _resistPercent = 0;
};
