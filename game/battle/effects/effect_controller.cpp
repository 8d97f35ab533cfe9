#include "game/battle/effects/effect_controller.h"

#include "engine/motion/animator.h"
#include "engine/motion/particles.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/assets/game_setting.h"
#include "game/core/enum_extensions.h"

// The effect of the shield that the player can get in a hunt. It looks like a drone beside the fighter.
class ShieldDroneBuff : public Component {
 public:
  COMPONENT(ShieldDroneBuff, Component);

  void SetActive(bool state);                    // with false, the drone flies away before it disappears

 private:
  Task<> Leave();

  REQUIRED_FIELD(_animator, Ref<Animator>);
};

DESCRIBE_COMPONENT(ShieldDroneBuff);

namespace {
void MoveTo(const Ref<SceneObject>& slot, const Ref<SceneObject>& effect) {
  if (!effect || !slot) return;
  effect->setParent(*slot);
  effect->setLocalPosition({});
}

// Plays an effect from its beginning, even if it is still running for an earlier hit.
void Play(const Ref<SceneObject>& effect) {
  show(effect, false);
  show(effect, true);
}
}  // namespace

void ShieldDroneBuff::SetActive(bool state) {
  if (state) Play(object());
  else if (isActive()) start(Leave());
}

Task<> ShieldDroneBuff::Leave() {
  _animator->setTrigger("finish");

  // The animator starts the clip up to two frames after setTrigger(). Before that, untilOver() would return at
  // once.
  co_await nextFrame();
  co_await nextFrame();
  co_await _animator->untilOver();
  object().setActive(false);
}

Ref<SceneObject> EffectController::Create(const Template& prefab) const {
  auto effect = prefab ? prefab.make() : nullptr;
  if (!effect) return nullptr;

  effect->setActive(false);
  _effectBox->addChild(effect);
  return effect;
}

// Creates all effects in advance, because creating them during the battle would make the game stutter.
void EffectController::Init(SceneObject& fighter) {
  if (_effectBox) return;  // the effects exist already, because the fighter has only got a new body
  const auto& setting = GameSetting::Effect();
  _effectBox = fighter.addChild("effectBox");
  _healEffect = Create(setting.healEffectPrefab);
  _shieldBuffEffect = Create(setting.shieldBuffPrefab);
  _buffMineEffect = Create(setting.buffMinePrefab);
  _radiationEffect = Create(setting.anomalyRadiationPrefab);
  _buffPoisonEffect = Create(setting.buffPoisonPrefab);
  for (auto element : EnumExtensions::Values<FigureType>()) {
    if (auto trail = Create(setting.GetTrailPrefab(element))) _trails[element] = trail;
    if (auto damage = Create(setting.GetDamagePrefab(element))) _damages[element] = damage;
  }
}

// Attaches the effects to the fighter's body. Called again for each new opponent, because only his body is new, and
// the effects are used again.
void EffectController::InitCharacter(Ref<SceneObject> trailSlot, Ref<SceneObject> damageSlot, Ref<SceneObject> healSlot,
                                     Ref<SceneObject> characterSlot) {
  _trailSlot = trailSlot;
  _damageSlot = damageSlot;
  _healSlot = healSlot;

  MoveTo(healSlot, _healEffect);
  MoveTo(characterSlot, _shieldBuffEffect);
  for (const auto& effect : {_buffMineEffect, _buffPoisonEffect, _radiationEffect}) MoveTo(damageSlot, effect);
  for (const auto& [element, damage] : _damages) MoveTo(damageSlot, damage);
  for (const auto& [element, trail] : _trails) MoveTo(trailSlot, trail);
}

// Moves the effects from the body back into `_effectBox`, before the body is destroyed.
void EffectController::DeinitCharacter() {
  InitCharacter(_effectBox, _effectBox, _effectBox, _effectBox);
  _trailSlot = nullptr;
  _damageSlot = nullptr;
  _healSlot = nullptr;
}

void EffectController::ShowTrail(FigureType element, bool on) {
  auto trail = _trails.find(element);
  if (!_trailSlot || trail == _trails.end()) return;

  show(trail->second, on);
  for (const auto& particles : trail->second->all<Particles>(true)) particles->setLoop(on);
}

void EffectController::ShowDamage(FigureType element) {
  auto damage = _damages.find(element);
  if (_damageSlot && damage != _damages.end()) Play(damage->second);
}

void EffectController::ShowHeal() {
  if (_healSlot) Play(_healEffect);
}

void EffectController::ShowShieldBuff(bool on) {
  if (_shieldBuffEffect) _shieldBuffEffect->get<ShieldDroneBuff>()->SetActive(on);
}

void EffectController::ShowBuffMineEffect() { Play(_buffMineEffect); }
void EffectController::ShowBuffPoisonEffect() { Play(_buffPoisonEffect); }
void EffectController::ShowRadiationEffect() { Play(_radiationEffect); }
