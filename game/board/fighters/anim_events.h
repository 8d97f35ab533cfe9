// Clips time a fight: they say when a blow lands, a shot leaves, a fighter steps or is pushed. `AnimEvents`, beside the
// animator of a body, a gadget or a projectile, hears them and tells its listeners.
#pragma once
#include "engine/motion/clip.h"
#include "engine/scene/component.h"

class CharacterController;
struct HitStep;

// Hit `index` of the `count` hits of one clip, from 1. Hit 0 of 1 marks an attack that was forced to end.
struct MultyAttack {
  int index = 0;
  int count = 0;
  bool operator==(const MultyAttack&) const = default;
};

// What a fighter, or a projectile, wants to happen at the events of its clips.
class CharacterAnimationListener {
 public:
  explicit CharacterAnimationListener(CharacterController* owner = nullptr);
  ~CharacterAnimationListener();

  // Runs once, at the next event of this text. A second one for the same text is dropped.
  void Add(const Text& name, std::function<void()> command) { _commands.try_emplace(name, std::move(command)); }
  void OnEvent(const ClipEvent& event);
  void Clear();

  // Arms it for an attack; the command is executed when the attack is over.
  void AddComplete(Ptr<HitStep> step, const Ref<CharacterController>& target, const Command& command);
  void AddGadgetComplete(Ptr<HitStep> step, const Ref<CharacterController>& target, const Command& command);
  void SetAttackAction(std::function<void(MultyAttack)> action) { _attackAction = std::move(action); }
  void SetProjectileAction(std::function<void(int key)> action) { _projectileAction = std::move(action); }

  void CallAttack(int count, int index);
  void CallProjectile(int key);
  void SetCompleteAttack();
  void CameraShake(const Text& value);
  // Acts on a named event, unless it is locked.
  void Call(std::string_view anim, float value);

  bool IsLock = true;

 private:
  void CallOwner(std::string_view anim, float value);
  void CallTarget(std::string_view anim, float value);

  Ptr<HitStep> _hitStep;
  Ref<CharacterController> _target;
  Ref<CharacterController> _owner;  // none for a projectile
  std::function<void(MultyAttack)> _attackAction;
  std::function<void(int)> _projectileAction;
  std::optional<Command> _completeReactiveCommand;
  Map<Text, std::function<void()>> _commands;
};

class AnimEvents : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(AnimEvents, Component);

  void SetCharacterListener(Ptr<CharacterAnimationListener> listener) { _characterListener = std::move(listener); }
  // Is given every `BattleEvent`, before the fighter's listener.
  void SetGadgetListener(std::function<void(const ClipEvent&)> listener) { _gadgetListener = std::move(listener); }
  // The next hit is the first of its attack.
  void ResetAttackTurn();

  // What clips call.
  void BattleEvent(const ClipEvent& event);
  void MultyAttack();
  void AnimationFinish() { Dispatch("animationFinish", 0); }
  void PlaySound(const Text& names);  // the first of "one|other"
  void CameraShake(const Text& shake);
  void BattleMoveForward(float value) { Dispatch("moveForward", value); }
  void BattleMoveBack(float value) { Dispatch("moveBack", value); }
  void BattleMoveForwardTarget(float value) { Dispatch("moveForwardTarget", value); }
  void BattleMoveBackTarget(float value) { Dispatch("moveBackTarget", value); }
  void BattleWalkBack(float value) { Dispatch("walkBack", value); }
  void BattleWalkBackTarget(float value) { Dispatch("walkBackTarget", value); }
  void BattleWalkForwardTarget(float value) { Dispatch("walkForwardTarget", value); }
  void DamageVariant() {}

 private:
  void Dispatch(std::string_view anim, float value);

  Ptr<CharacterAnimationListener> _characterListener;
  std::function<void(const ClipEvent&)> _gadgetListener;
  Ptr<const AnimationClip> _lastClipAttack;
  int _indexAttack = 1;
};
