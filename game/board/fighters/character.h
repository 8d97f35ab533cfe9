// A fighter as the menus and battles show him. His body is made from a template and may change; whoever holds the
// character keeps him.
#pragma once
#include "engine/template/template.h"

class Character : public Object {
 public:
  ~Character() override { Dispose(); }

  // Gives him a new body, below `parent`.
  void SetPrefab(const Ref<SceneObject>& parent, const Template& prefab);
  void SetParent(const Ref<SceneObject>& parent);
  void Show(bool state);
  // What he has about him besides his body, such as a shadow; for bodies that have a place for it.
  void SetPartAnimation(const Template& /*parts*/) {}
  void Dispose();
  const Ref<SceneObject>& Body() const { return _body; }
  Vec2 Chest() const;                            // in the world: there things float up from him

  // The hero has become stronger.
  void AnimUpgradeDamage() { Play("upgrade_damage"); }
  void AnimUpgradeHitpoint() { Play("upgrade_health"); }

 private:
  void Play(const char* trigger);

  Ref<SceneObject> _body;
};
