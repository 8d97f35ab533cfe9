#include "game/board/fighters/anim_events.h"

#include "engine/motion/animator.h"
#include "engine/motion/operation.h"
#include "game/battle/match/battle_camera.h"
#include "game/board/fighters/character_controller.h"
#include "game/board/fighters/hit_step.h"
#include "game/core/call.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(AnimEvents);
OPERATION(AnimEvents, BattleEvent);
OPERATION(AnimEvents, MultyAttack);
OPERATION(AnimEvents, AnimationFinish);
OPERATION(AnimEvents, PlaySound);
OPERATION(AnimEvents, CameraShake);
OPERATION(AnimEvents, BattleMoveForward);
OPERATION(AnimEvents, BattleMoveBack);
OPERATION(AnimEvents, BattleMoveForwardTarget);
OPERATION(AnimEvents, BattleMoveBackTarget);
OPERATION(AnimEvents, BattleWalkBack);
OPERATION(AnimEvents, BattleWalkBackTarget);
OPERATION(AnimEvents, BattleWalkForwardTarget);
OPERATION(AnimEvents, DamageVariant);

namespace {
// An event such as "moveBack" moves the fighter whose clip is playing. If the name of the event ends with
// "Target", such as "moveBackTarget", the event moves the fighter who is attacked.
constexpr std::string_view targetSuffix = "Target";

void Move(CharacterController& fighter, std::string_view move, float value) {
  if (move == "moveForward") fighter.SetMoveForward(value);
  else if (move == "moveBack") fighter.SetMoveBack(value);
  else if (move == "walkBack") fighter.SetWalkBack(value);
  else if (move == "stop") fighter.SetStop();
}

// Returns the clip that the animator is playing for an attack. If the animator has several layers, the second one
// plays the attacks.
Ptr<const AnimationClip> AttackClip(const Ref<Animator>& animator) {
  if (!animator) return nullptr;

  int layer = animator->layerCount() > 1 ? 1 : 0;
  return animator->clip(layer);
}

// Returns how many hits the attack with this clip has: the clip contains an event "attack" for each of them.
int HitsIn(const AnimationClip& clip) { return std::max(clip.countEvents("attack"), 1); }

// Moves the fighter who is attacked. `move` is the kind of movement, such as "moveBack". With "walkForward", he
// walks up to the attacker.
void MoveDefender(CharacterController& fighter, std::string_view move, float value) {
  if (move == "walkForward") run(fighter.MoveTarget(CharacterController::meetingDistance));
  else Move(fighter, move, value);
}
}  // namespace

// ---- CharacterAnimationListener

CharacterAnimationListener::CharacterAnimationListener(CharacterController* owner) : _owner(owner) {}
CharacterAnimationListener::~CharacterAnimationListener() = default;

// Calls the callback that waits for this event, if there is one.
void CharacterAnimationListener::OnEvent(const ClipEvent& event) {
  // Remove the callback before the call, because it may add another one for the same event.
  auto entry = _commands.extract(event.text);
  if (!entry) return;

  const auto& command = entry.mapped();
  command();
}

void CharacterAnimationListener::Clear() {
  _commands.clear();
  IsLock = false;
}

void CharacterAnimationListener::AddComplete(Ptr<HitStep> step, const Ref<CharacterController>& target,
                                             const Command& command) {
  Clear();
  _hitStep = std::move(step);
  _target = target;
  _completeReactiveCommand = command;
}

void CharacterAnimationListener::AddGadgetComplete(Ptr<HitStep> step, const Ref<CharacterController>& target,
                                                   const Command& command) {
  _attackAction = nullptr;
  AddComplete(std::move(step), target, command);
}

void CharacterAnimationListener::CallAttack(int count, int index) {
  CallIfSet(_attackAction, MultyAttack{.index = index, .count = count});
}

void CharacterAnimationListener::CallProjectile(int key) { CallIfSet(_projectileAction, key); }

void CharacterAnimationListener::SetCompleteAttack() {
  if (_completeReactiveCommand) _completeReactiveCommand->execute();
}

void CharacterAnimationListener::CameraShake(const Text& value) {
  if (_owner) _owner->ShakeCameraAction(value);
}

void CharacterAnimationListener::Call(std::string_view anim, float value) {
  if (IsLock) return;
  if (anim == "animationFinish") return SetCompleteAttack();
  if (_owner) CallOwner(anim, value);
  if (_target) CallTarget(anim, value);
}

// Handles the events that concern the fighter himself. Example: "moveBack" moves him back.
void CharacterAnimationListener::CallOwner(std::string_view event, float value) {
  // After a victory, a sail moves across the screen. At this event it covers everything, so nobody sees how the
  // fighter and the camera jump back to their places.
  if (event == "background_closed") {
    _owner->ResetPosition();
    BattleCamera::Instance().SetFocusToPlayer();
    return;
  }

  Move(*_owner, event, value);
}

// Handles the events that concern the fighter who is attacked. Examples: at "allowDodge" he dodges the hit if the
// server has decided so, and "moveBackTarget" pushes him back.
void CharacterAnimationListener::CallTarget(std::string_view event, float value) {
  if (event == "allowBlock" && TargetDefendsBy(HitSpecialType::block)) _target->AnimationBlock();
  if (event == "allowDodge" && TargetDefendsBy(HitSpecialType::dodge)) _target->AnimationDodge();

  bool movesAttacked = event.ends_with(targetSuffix);
  if (movesAttacked && _owner) MoveAttacked(event.substr(0, event.size() - targetSuffix.size()), value);
}

// Moves the fighter who is attacked: `_target` if `_owner` attacks, and `_owner` if `_target` attacks.
void CharacterAnimationListener::MoveAttacked(std::string_view move, float value) {
  if (_owner->IsAttack()) MoveDefender(*_target, move, value);
  if (_target->IsAttack()) MoveDefender(*_owner, move, value);
}

// Returns whether the target defends itself against the present attack in this way: by `dodge` or by `block`.
bool CharacterAnimationListener::TargetDefendsBy(HitSpecialType way) const {
  bool isTargetAttacked = _hitStep && !_target->IsAttack();
  return isTargetAttacked && _hitStep->IsDefendedBy(way);
}

// ---- AnimEvents, which the clips call

void AnimEvents::ResetAttackTurn() {
  _lastClipAttack = nullptr;
  _indexAttack = 1;
}

// The clips of fighters and gadgets call this for each event, for example when a blow lands.
void AnimEvents::BattleEvent(const ClipEvent& event) {
  RunCallbacks(event);

  if (event.text == "attack") MultyAttack();
  else if (event.text == "projectile") CallProjectile(event.number);
  else PassToFighter(event.text, /*value=*/0);
}

// Calls the callbacks that a gadget and the fighter have set for this event.
void AnimEvents::RunCallbacks(const ClipEvent& event) {
  CallIfSet(_gadgetListener, event);
  if (Ptr<CharacterAnimationListener> listener = _characterListener) listener->OnEvent(event);
}

// Called by the clip of an attack each time that a hit lands. Tells the listener which hit this is, for example
// hit 2 of 3.
void AnimEvents::MultyAttack() {
  Ptr<const AnimationClip> clip = AttackClip(get<Animator>());
  if (clip) CountHit(clip);

  int hitCount = clip ? HitsIn(*clip) : 1;
  if (Ptr<CharacterAnimationListener> listener = _characterListener) listener->CallAttack(hitCount, _indexAttack);
}

// Sets `_indexAttack` to the number of the hit that has just landed. The number begins with 1 in each clip.
void AnimEvents::CountHit(const Ptr<const AnimationClip>& clip) {
  bool isFirstHit = clip != _lastClipAttack || HitsIn(*clip) == 1;
  _indexAttack = isFirstHit ? 1 : _indexAttack + 1;
  _lastClipAttack = clip;
}

void AnimEvents::CallProjectile(int key) {
  if (Ptr<CharacterAnimationListener> listener = _characterListener) listener->CallProjectile(key);
}

void AnimEvents::PlaySound(const Text& names) { SoundManager::PlaySound(names.substr(0, names.find('|'))); }

void AnimEvents::CameraShake(const Text& shake) {
  if (Ptr<CharacterAnimationListener> listener = _characterListener) listener->CameraShake(shake);
}

// Tells the fighter's listener about an event that moves him, such as "moveBack", or that ends his attack.
void AnimEvents::PassToFighter(std::string_view event, float value) {
  if (Ptr<CharacterAnimationListener> listener = _characterListener) listener->Call(event, value);
}
