// The functions of CharacterController for attacks, gadgets, moves and the charging of the glove. The others are in
// character_controller.cpp.
#include "engine/motion/animator.h"
#include "game/battle/effects/effect_controller.h"
#include "game/battle/gadgets/gadget.h"
#include "game/battle/gadgets/gadget_model.h"
#include "game/board/fighters/character_controller.h"
#include "game/board/fighters/hit_step.h"
#include "game/config/assets/gadget_info.h"

namespace {
// The longest times, in seconds, for which the battle waits until a clip has ended. Some clips never report their
// end.
constexpr float longestAttackWait = 5, longestGadgetWait = 12, longestIdleWait = 5;
constexpr float advanceSeconds = 1;   // a move forwards takes at most this long
constexpr float retreatDistance = 2;  // a move backwards ends after this distance
constexpr float overlapDistance = 2;  // fighters whose origins are closer than this stand in each other
constexpr float chargeStartSeconds = 0.2f, chargeRiseSeconds = 0.8f, chargeFigureSeconds = 0.1f;
constexpr int shortestChain = 2;

float FrameSeconds() { return static_cast<float>(gameClock.frame); }

Task<> ExecuteInNextFrame(Command command) {
  co_await nextFrame();
  command.execute();
}

// Does the same as seconds(), but returns a Task, because CharacterController::Play() accepts nothing else.
Task<> WaitSeconds(float time) { co_await seconds(time); }

// Returns the length of the clip in which a fighter takes out this gadget, or 0 if there is no such clip.
float SecondsToTakeOut(const GadgetInfo& gadget) {
  Text path = gadget.GetAnimation(GadgetAnimationType::gadget_activate);
  auto clip = path.empty() ? nullptr : AnimationClip::find(path);
  return clip ? clip->length : 0;
}

// Waits until the animator has returned to its state "idle", but not longer than `longestIdleWait`.
Task<> WaitUntilIdle(Ref<Animator> animator) {
  double latest = gameClock.game + longestIdleWait;
  while (gameClock.game < latest) {
    bool isBusy = animator && animator->state() != "idle";
    if (!isBusy) co_return;
    co_await endOfFrame();
  }
}
}  // namespace

// ---- Attacks

Task<> CharacterController::DoAttack(Text attack, Ptr<HitStep> step, Ref<CharacterController> target) {
  return Play(Attack(std::move(attack), std::move(step), std::move(target)));
}

// Plays the clip of an attack. The clip calls OnHit() for each blow that lands.
Task<> CharacterController::Attack(Text attack, Ptr<HitStep> step, Ref<CharacterController> target) {
  BeginAttack(step);
  AtScopeExit end([this] { EndAttack(); });

  Command complete;  // the listener gets a copy of this command, and executes it at the end of the clip
  ListenToAttack(step, target, complete);

  SetSpeed(CharacterConfig::CHARACTER_HIT_ANIMATION_SPEED);
  if (!AnimatorHasParameter(BodyAnimator(), attack)) logError("attack not found: " + attack);
  SetParameter(attack);  // starts the clip

  bool isInTime = co_await WaitForEnd(complete, longestAttackWait);
  if (!isInTime) ApplyRemainingDamage();

  _listener->OnEvent({.text = "trailStop"});  // if the clip was interrupted, the trail is still visible

  // The hits of the next attack are counted from 1 again.
  if (_character && _character->AnimEvents()) _character->AnimEvents()->ResetAttackTurn();
}

// Connects the events of the attack's clip: its hits, the trail behind the glove, and the end of the attack.
void CharacterController::ListenToAttack(const Ptr<HitStep>& step, const Ref<CharacterController>& target,
                                         const Command& complete) {
  _listener->SetAttackAction([this, step](MultyAttack hit) { OnHit(hit, step); });
  _listener->AddComplete(step, target, complete);
  _listener->Add("trailStart", [this, step] { effectController->ShowTrail(step->effectType, true); });
  _listener->Add("trailStop", [this, step] { effectController->ShowTrail(step->effectType, false); });
}

// Called if the clip of an attack takes too long. Applies the damage of all hits that haven't landed yet, as one
// hit.
void CharacterController::ApplyRemainingDamage() {
  constexpr int allMissingHits = 0;  // instead of the number of a hit
  _listener->CallAttack(/*count=*/1, /*index=*/allMissingHits);
}

void CharacterController::BeginAttack(const Ptr<HitStep>& step) {
  _isAttack = true;
  OnSpeedReset(/*isOn=*/false);
  if (step->doubleAttack) ShowDoubleAttackAction(step->isPlayer);
  if (step->addAttack) ShowAddAttackAction(step->isPlayer);
  ShowAttackTypeAction(step);
}

void CharacterController::EndAttack() {
  SetSpeed(1);
  _isAttack = false;
}

// ---- Gadgets

Task<> CharacterController::DoAttackGadget(Ptr<HitStep> step, Ref<CharacterController> target) {
  return Play(AttackWithGadget(std::move(step), std::move(target)));
}

// Plays an attack with a gadget, and returns when all its hits have landed.
Task<> CharacterController::AttackWithGadget(Ptr<HitStep> step, Ref<CharacterController> target) {
  BeginAttack(step);
  AtScopeExit end([this] { EndAttack(); });

  // The wait below ends when this command is executed. The gadget and the listener get copies of the command.
  // Executing any copy ends the wait.
  Command complete;
  _listener->AddGadgetComplete(step, target, complete);
  if (step->gadget) {
    step->countAttack = step->gadget->CountAttack;  // the number of shots
    step->countHit = step->gadget->CountHit;        // the number of hits of all shots together
  }

  StartGadget(step, target, complete);
  bool isInTime = co_await WaitForEnd(complete, longestGadgetWait);
  if (!isInTime) ApplyMissingHits(step);
}

// Called if an attack with a gadget takes too long. Lets the missing hits land now, so that the damage is complete.
void CharacterController::ApplyMissingHits(const Ptr<HitStep>& step) {
  int allHits = std::max(step->countHit, 1);  // every attack has at least one
  int landedHits = step->indexHit - 1;        // `indexHit` is the number of the next hit, counted from 1
  for (int i = landedHits; i < allHits; ++i) OnHitProjectile(step);
}

// Starts the clip in which the fighter uses his gadget. The clip's events tell when the gadget hits. If the
// fighter's body has no such clip, the gadget hits at once.
void CharacterController::StartGadget(const Ptr<HitStep>& step, const Ref<CharacterController>& target,
                                      const Command& complete) {
  bool hasClip = AnimatorHasParameter(BodyAnimator(), "gadget_action");
  if (!hasClip) {
    ActionGadget(/*key=*/1, step, target, complete);
    return;
  }

  _listener->SetProjectileAction(
      [this, step, target, complete](int key) { ActionGadget(key, step, target, complete); });
  SetSpeed(CharacterConfig::CHARACTER_HIT_ANIMATION_SPEED);
  SetParameter("gadget_action");
}

// Lets a model of the gadget attack, and executes `complete` when the attack has ended. A gadget can have several
// models, for example a lantern in each hand. `key` is the number of the model.
void CharacterController::ActionGadget(int key, Ptr<HitStep> step, Ref<CharacterController> target, Command complete) {
  auto model = step->gadget ? step->gadget->GetModelByKey(key) : nullptr;
  if (!model) {
    OnHit({.index = 1, .count = 1}, step);  // without a model, the only hit lands at once
    start(ExecuteInNextFrame(complete));    // so that the hit is seen before the next action begins
    return;
  }

  auto onHit = [fighter = Ref<CharacterController>(this), step] {
    if (fighter) fighter->OnHitProjectile(step);
  };
  model->Activate(target, step, onHit, complete);
}

// Lets the fighter take his gadget out, unless he holds it already.
Task<> CharacterController::ActivateGadget(float time) {
  Ref<Animator> animator = BodyAnimator();
  if (!AnimatorHasParameter(animator, "gadget_activate")) co_return;

  int gadgetState = animator->whole("gadget_activate");  // whole() returns a parameter that is a whole number
  bool holdsGadget = gadgetState >= 1;
  if (holdsGadget) co_return;

  co_await WaitIdleAnimation();
  SetParameter("gadget_activate", 1);  // starts the clip, and stays 1 until he puts the gadget away
  co_await Pause(time);                // the length of the clip
}

// Lets the fighter put his gadget away, and then hides it.
Task<> CharacterController::DeactivateGadget(Ptr<HitStep> step) {
  Ptr<Gadget> gadget = step->gadget;
  if (!gadget || !gadget->info) co_return;

  SetParameter("gadget_activate", gadget->info->DeactivateIndex());  // starts the clip
  float duration = SecondsToTakeOut(*gadget->info);  // putting the gadget away takes as long
  co_await Pause(duration);
  gadget->ShowGadget(false);
}

// ---- Moves

Task<> CharacterController::MoveTarget(float distance) { return Play(WalkToTarget(distance)); }

// Lets the fighter walk until there is a gap of `distance` between him and his target.
Task<> CharacterController::WalkToTarget(float distance) {
  _distanceMove = distance;  // WayToTarget() leaves this gap
  _moveState = CharacterMoveState::target;
  object().setLocalPosition({object().localPosition().x, _positionY});  // he always walks at this height

  bool isToRight = WayToTarget() >= 0;
  bool mustWalk = HasCharacter() && WayToTarget() != 0;
  while (mustWalk) {
    // `_direction` is 1 if he looks to the right, and -1 if he looks to the left.
    int forwards = isToRight ? _direction : -_direction;  // 1 if he walks forwards, and -1 if backwards
    SetParameter("walk", forwards);
    co_await nextFrame();
    mustWalk = StepToTarget(isToRight);
  }
  SetStop();
}

// Returns how far the fighter must still walk to his target. The number is positive if he must walk to the right,
// and negative if he must walk to the left.
float CharacterController::WayToTarget() const {
  return GetTargetDistanceX(_distanceMove) - object().worldPosition().x;
}

// Moves the fighter towards his target by the distance for one frame. Returns false if the walk ends now.
bool CharacterController::StepToTarget(bool isToRight) {
  bool isStillWalking = _moveState == CharacterMoveState::target && HasCharacter();  // false after SetStop
  if (!isStillWalking) return false;

  float way = WayToTarget();
  float longestStep = CharacterConfig::CHARACTER_WALK_SPEED * FrameSeconds();
  float step = std::clamp(way, -longestStep, longestStep);
  object().setWorldPosition(object().worldPosition() + Vec2{step, 0});

  bool hasArrived = std::abs(way) <= longestStep;
  bool hasTurnedBack = isToRight != (way >= 0);  // because the target has moved towards him
  return !hasArrived && !hasTurnedBack;
}

// Returns the world x at which this fighter must stand, so that there is a gap of `distance` between the two
// bodies.
float CharacterController::GetTargetDistanceX(float distance) const {
  if (!_target || !_target->HasCharacter() || !HasCharacter()) return 0;

  const auto& opponent = *_target->_character;
  float betweenOrigins = opponent.BodyHalfSize().x + distance + _character->BodyHalfSize().x;
  return opponent.Body()->worldPosition().x - static_cast<float>(_direction) * betweenOrigins;
}

// Moves the fighter while he plays a clip other than a walk, such as an attack. `value` is the speed of the move,
// and is negative if he moves backwards.
void CharacterController::StepMove(CharacterMoveState state, float value) {
  _moveState = state;
  _moveCoroutine.stop();

  Ref<Animator> animator = BodyAnimator();
  float clipSpeed = animator ? animator->speed() : 1;
  float speed = value * clipSpeed;  // if the clip plays faster, he also moves faster

  // A move forwards ends at the target, or after some time. Nothing stands in the way of a move backwards, so it
  // ends after a fixed distance.
  bool isForward = speed > 0;
  float wayForward = speed * advanceSeconds;
  float longestWay = isForward ? wayForward : retreatDistance;
  _moveCoroutine = start(MoveCoroutine(speed, longestWay));
}

// Moves the fighter by `longestWay`. Ends earlier if SetStop is called, or as soon as he and his target overlap.
Task<> CharacterController::MoveCoroutine(float speed, float longestWay) {
  float startX = object().localPosition().x;
  while (ContinuesMove(startX, longestWay) && !OverlapsTarget()) {
    co_await nextFrame();
    MoveInFrame(speed);
  }
  SetStop();
}

// Returns false if SetStop has ended the move that began at `startX`, or if the fighter has moved far enough.
bool CharacterController::ContinuesMove(float startX, float longestWay) const {
  float wayMoved = std::abs(object().localPosition().x - startX);
  return _moveState != CharacterMoveState::stop && wayMoved < longestWay;
}

bool CharacterController::OverlapsTarget() const {
  if (!_target) return false;
  return std::abs(_target->object().localPosition().x - object().localPosition().x) <= overlapDistance;
}

void CharacterController::SetWalkBack(float value) {
  SetSpeed(CharacterConfig::CHARACTER_WALK_ANIMATION_SPEED);
  SetParameter("walk", -_direction);
  _moveState = CharacterMoveState::walkBack;
  _walkCoroutine.stop();
  _walkCoroutine = start(WalkCoroutine(/*speed=*/-value));
}

// Walks until the fighter has moved back by `retreatDistance`, or SetStop is called. `speed` is negative.
Task<> CharacterController::WalkCoroutine(float speed) {
  float startX = object().localPosition().x;
  object().setLocalPosition({startX, _positionY});  // he always walks at this height

  while (ContinuesMove(startX, retreatDistance)) {
    co_await nextFrame();
    MoveInFrame(speed);
  }
  SetStop();
}

// Moves the fighter by the distance for one frame. A positive speed moves him towards the opponent.
void CharacterController::MoveInFrame(float speed) {
  if (_moveState == CharacterMoveState::stop) return;

  float way = speed * static_cast<float>(_direction) * FrameSeconds();
  object().setLocalPosition(object().localPosition() + Vec2{way, 0});
}

void CharacterController::SetStop() {
  SetParameter("walk", 0);
  if (!_isAttack) SetSpeed(1);
  _moveState = CharacterMoveState::stop;
}

// ---- The charge

Task<> CharacterController::ChargeStepStart() {
  SetSpeed(1);
  SetParameter("chargeCharacter");
  return Pause(chargeStartSeconds);
}

// Lets the fighter raise his glove, and pauses the clip while `count` figures fly into it.
Task<> CharacterController::ChargeStep(int count) {
  co_await Pause(chargeRiseSeconds);
  SetSpeed(0);
  co_await Pause(static_cast<float>(count - shortestChain) * chargeFigureSeconds);
  SetSpeed(1);
}

Task<> CharacterController::Pause(float time) { return Play(WaitSeconds(time)); }

// ---- Clips

Task<> CharacterController::WaitIdleAnimation() { return Play(WaitUntilIdle(BodyAnimator())); }

Task<> CharacterController::OverrideAnimationTask(Text nameClip, Ptr<const AnimationClip> clip) {
  co_await WaitIdleAnimation();
  OverrideAnimation(nameClip, std::move(clip));
}

void CharacterController::OverrideAnimation(const Text& nameClip, Ptr<const AnimationClip> clip) {
  if (_character) _character->ReplaceAnimation(nameClip, std::move(clip));
}

bool CharacterController::AnimatorHasParameter(const Ref<Animator>& animator, std::string_view name) {
  return animator && animator->hasParameter(name);
}
