// Animation clips contain events, such as "attack" at the moment when a blow lands. These classes receive the
// events, so that damage, sounds and steps happen at the right time.
//
// AnimEvents is a component beside the animator of a body, a gadget or a projectile. The clips call its
// functions, and it passes the events on to a CharacterAnimationListener, which belongs to the fighter:
//
//   auto listener = make<CharacterAnimationListener>(fighter);
//   body->get<AnimEvents>()->SetCharacterListener(listener);
//
//   Command complete;                                     // for each attack
//   listener->SetAttackAction([](MultyAttack hit) { … });
//   listener->AddComplete(step, target, complete);
//   co_await complete;
#pragma once
#include "engine/motion/clip.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"

class CharacterController;
struct HitStep;

// Tells which hit of an attack this is. An attack clip has one or more hits. For each of them, the clip calls the
// function AnimEvents::MultyAttack, which passes this record to the listener.
struct MultyAttack {
  int index = 0;  // 1 for the first hit; 0 if the clip took too long, so all remaining damage is applied at once
  int count = 0;  // the number of hits in the clip
  bool operator==(const MultyAttack&) const = default;
};

// Handles the events of a fighter's or a projectile's clips, for example by moving the fighter.
class CharacterAnimationListener {
 public:
  explicit CharacterAnimationListener(CharacterController* owner = nullptr);
  ~CharacterAnimationListener();

  // Prepares the listener for an attack. The command is executed when the attack is over.
  void AddComplete(Ptr<HitStep> step, const Ref<CharacterController>& target, const Command& command);
  void AddGadgetComplete(Ptr<HitStep> step, const Ref<CharacterController>& target, const Command& command);
  void SetAttackAction(std::function<void(MultyAttack)> action) { _attackAction = std::move(action); }
  void SetProjectileAction(std::function<void(int key)> action) { _projectileAction = std::move(action); }

  // Calls `command` once, at the next event with this name. If a function has been added for this name before,
  // `command` is ignored.
  void Add(const Text& name, std::function<void()> command) { _commands.try_emplace(name, std::move(command)); }
  void Clear();  // removes all functions that Add has set, and unlocks the listener

  // ---- AnimEvents calls these

  void OnEvent(const ClipEvent& event);
  void CallAttack(int count, int index);
  void CallProjectile(int key);
  void SetCompleteAttack();
  void CameraShake(const Text& value);
  // Handles a named event such as "moveForward".
  void Call(std::string_view anim, float value);

  // While this is true, Call ignores all events. AddComplete unlocks the listener when an attack begins. The
  // fighter locks it when he falls or has won.
  bool IsLock = true;

 private:
  void CallOwner(std::string_view anim, float value);
  void CallTarget(std::string_view anim, float value);
  bool TargetDefendsBy(HitSpecialType way) const;

  Ptr<HitStep> _hitStep;
  Ref<CharacterController> _target;
  Ref<CharacterController> _owner;  // null for a projectile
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
  // Sets a function that gets every `BattleEvent`, before the fighter's listener does.
  void SetGadgetListener(std::function<void(const ClipEvent&)> listener) { _gadgetListener = std::move(listener); }
  // Call this after each attack, so that the hits of the next one are counted from 1 again.
  void ResetAttackTurn();

  // ---- The clips call these

  void BattleEvent(const ClipEvent& event);
  void MultyAttack();
  void AnimationFinish() { Dispatch("animationFinish", 0); }
  void PlaySound(const Text& names);  // if there are several names, such as "one|other", plays the first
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
