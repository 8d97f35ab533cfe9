// The sparks about one fighter: trails of his blows, what hits him, healing, the hunt's shield. They are made once,
// move with him from body to body, and end by themselves after they have been shown.
#pragma once
#include "engine/template/template.h"
#include "game/core/enums.h"

class Animator;
struct EffectSettings;

// The little guardian that hovers by the hero while the hunt's shield holds.
class ShieldDroneBuff : public Component {
 public:
  COMPONENT(ShieldDroneBuff, Component);

  void SetActive(bool state);                    // off: it flies away first

 private:
  Task<> Leave();

  REQUIRED_FIELD(_animator, Ref<Animator>);
};

class EffectController {
 public:
  using Settings = EffectSettings;

  void Init(SceneObject& fighter);               // only the first call counts
  // Any of the slots may be missing.
  void InitCharacter(Ref<SceneObject> trailSlot, Ref<SceneObject> damageSlot, Ref<SceneObject> healSlot,
                     Ref<SceneObject> characterSlot);
  void DeinitCharacter();

  void ShowTrail(FigureType element, bool on);
  void ShowDamage(FigureType element);
  void ShowHeal();
  void ShowShieldBuff(bool on);
  void ShowBuffMineEffect();
  void ShowBuffPoisonEffect();
  void ShowRadiationEffect();

 private:
  using ByElement = Map<FigureType, Ref<SceneObject>>;

  Ref<SceneObject> Create(const Template& prefab) const;

  Ref<SceneObject> _effectBox;                   // where they wait while he has no body
  Ref<SceneObject> _healEffect, _shieldBuffEffect, _buffMineEffect, _buffPoisonEffect, _radiationEffect;
  ByElement _trails, _damages;
  Ref<SceneObject> _trailSlot, _damageSlot, _healSlot;
};
