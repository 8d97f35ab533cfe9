// An animation clip contains events. For example, the clip of an attack has an event "attack" at the moment when a
// blow lands. These classes receive the events, so that damage, sounds and steps happen at the right time:
//
// 1. The clip calls a function of AnimEvents, a component beside the animator.
// 2. AnimEvents calls the CharacterAnimationListener of the fighter.
// 3. The listener moves the fighters, or calls the callback that CharacterController has set for this event.
//
// CharacterController connects both classes once, and then sets the callbacks before each attack:
//
//   body->get<AnimEvents>()->SetCharacterListener(listener);
//
//   Command complete;
//   listener->SetAttackAction([](MultyAttack hit) { … });      // called for each blow that lands
//   listener->AddComplete(step, target, complete);
//   co_await complete;                                         // executed at the end of the attack
#pragma once
#include "engine/motion/clip.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"

class CharacterAnimationListener;
class CharacterController;
struct HitStep;

// Gets the events of a body's clips, and passes them to the fighter's listener.
class AnimEvents : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(AnimEvents, Component);

  void SetCharacterListener(Ptr<CharacterAnimationListener> listener) { _characterListener = std::move(listener); }
  // Sets a function for gadgets. It gets every event that a clip passes to BattleEvent() below, before the
  // fighter's listener gets the event.
  void SetGadgetListener(std::function<void(const ClipEvent&)> listener) { _gadgetListener = std::move(listener); }
  // Call this after each attack, so that the hits of the next attack are counted from 1 again.
  void ResetAttackTurn();

  // ---- The clips call these by their names. Other classes don't need them.

  void BattleEvent(const ClipEvent& event);  // for most events; `event.text` is the name, such as "attack"
  void MultyAttack();  // called when a blow lands; tells the listener which hit of the attack this is
  void AnimationFinish() { PassToFighter("animationFinish", 0); }
  void PlaySound(const Text& names);  // if there are several names, such as "one|other", plays the first
  void CameraShake(const Text& shake);
  void BattleMoveForward(float value) { PassToFighter("moveForward", value); }
  void BattleMoveBack(float value) { PassToFighter("moveBack", value); }
  void BattleMoveForwardTarget(float value) { PassToFighter("moveForwardTarget", value); }
  void BattleMoveBackTarget(float value) { PassToFighter("moveBackTarget", value); }
  void BattleWalkBack(float value) { PassToFighter("walkBack", value); }
  void BattleWalkBackTarget(float value) { PassToFighter("walkBackTarget", value); }
  void BattleWalkForwardTarget(float value) { PassToFighter("walkForwardTarget", value); }
  void DamageVariant() {}  // some clips contain this event, but it has no effect

 private:
  void PassToFighter(std::string_view event, float value);
  void RunCallbacks(const ClipEvent& event);
  void CallProjectile(int key);
  void CountHit(const Ptr<const AnimationClip>& clip);

  Ptr<CharacterAnimationListener> _characterListener;
  std::function<void(const ClipEvent&)> _gadgetListener;
  Ptr<const AnimationClip> _lastClipAttack;  // the clip of the last hit; null before the first hit of an attack
  int _indexAttack = 1;                      // the number of the last hit
};

// Tells which hit of an attack lands, for example hit 2 of 3. The attack's clip has an event for each hit. If the
// clip doesn't end in time, the hits that haven't landed yet are reported together, as one hit with the index 0.
struct MultyAttack {
  int index = 0;  // from 1
  int count = 0;
  bool operator==(const MultyAttack&) const = default;
};

// Handles the events of a fighter's or a projectile's clips, for example by moving the fighter.
class CharacterAnimationListener {
 public:
  explicit CharacterAnimationListener(CharacterController* owner = nullptr);
  ~CharacterAnimationListener();

  // Call AddComplete at the start of an attack, or AddGadgetComplete if the fighter attacks with a gadget.
  // `command` is executed when the attack is over.
  void AddComplete(Ptr<HitStep> step, const Ref<CharacterController>& target, const Command& command);
  void AddGadgetComplete(Ptr<HitStep> step, const Ref<CharacterController>& target, const Command& command);

  // The attack action is called when a blow lands. The projectile action is called when the fighter's gadget must
  // shoot. A gadget can have several models, for example one in each hand. `key` tells which of them shoots.
  void SetAttackAction(std::function<void(MultyAttack)> action) { _attackAction = std::move(action); }
  void SetProjectileAction(std::function<void(int key)> action) { _projectileAction = std::move(action); }

  // Sets a callback for the next event with this name. It is called only once. If there is a callback for this
  // event already, the old one stays, and the new one is ignored.
  void Add(const Text& name, std::function<void()> command) { _commands.try_emplace(name, std::move(command)); }
  void Clear();  // removes all callbacks that Add has set, and unlocks the listener

  // While this is true, the listener doesn't move the fighters, and doesn't report the end of an attack. It is
  // locked when its fighter falls or has won, and unlocked when an attack begins.
  bool IsLock = true;

  // ---- AnimEvents calls these

  void OnEvent(const ClipEvent& event);
  void CallAttack(int count, int index);  // calls the attack action for hit `index` of `count`
  void CallProjectile(int key);
  void SetCompleteAttack();               // executes the command that AddComplete has stored
  void CameraShake(const Text& value);
  // Handles an event of a clip. `anim` is its name, for example "moveForward", and `value` the number that belongs
  // to it, for example the speed.
  void Call(std::string_view anim, float value);

 private:
  void CallOwner(std::string_view event, float value);
  void CallTarget(std::string_view event, float value);
  void MoveAttacked(std::string_view move, float value);
  bool TargetDefendsBy(HitSpecialType way) const;

  Ptr<HitStep> _hitStep;
  Ref<CharacterController> _target;
  Ref<CharacterController> _owner;  // null for a projectile
  std::function<void(MultyAttack)> _attackAction;
  std::function<void(int)> _projectileAction;
  std::optional<Command> _completeReactiveCommand;
  Map<Text, std::function<void()>> _commands;
};
