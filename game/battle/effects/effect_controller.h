// The visual effects on one fighter: the trails of his hits, the sparks when he is hit, healing, and the shield
// of the hunt. Most effects end by themselves.
//
//   effects.Init(fighter);                  // creates the effects, once for each fighter
//   effects.InitCharacter(hand, chest, …);  // puts them on a body
//   effects.ShowDamage(FigureType::fire);
//   effects.DeinitCharacter();              // takes them off again, before the body is replaced
#pragma once
#include "engine/template/template.h"
#include "game/core/enums.h"

struct EffectSettings;

class EffectController {
 public:
  using Settings = EffectSettings;

  void Init(SceneObject& fighter);               // a second call does nothing
  // Each slot is an object of the body, to which effects are attached. `damageSlot` is for all that hurts the
  // fighter, and `characterSlot` for his shield. If a slot is null, its effects aren't shown.
  void InitCharacter(Ref<SceneObject> trailSlot, Ref<SceneObject> damageSlot, Ref<SceneObject> healSlot,
                     Ref<SceneObject> characterSlot);
  void DeinitCharacter();

  void ShowTrail(FigureType element, bool on);
  void ShowDamage(FigureType element);
  void ShowHeal();
  void ShowShieldBuff(bool on);
  void ShowBuffMineEffect();    // an explosion: the boss has put a mine on the board, and it hurts the fighter
  void ShowBuffPoisonEffect();  // poison from the boss's crates hurts the fighter
  void ShowRadiationEffect();   // the anomaly "radiation" hurts the fighter

 private:
  using ByElement = Map<FigureType, Ref<SceneObject>>;

  Ref<SceneObject> Create(const Template& prefab) const;

  Ref<SceneObject> _effectBox;  // holds the effects while the fighter has no body
  Ref<SceneObject> _healEffect, _shieldBuffEffect, _buffMineEffect, _buffPoisonEffect, _radiationEffect;
  ByElement _trails, _damages;
  Ref<SceneObject> _trailSlot, _damageSlot, _healSlot;
};
