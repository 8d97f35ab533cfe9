#include "game/battle/gadgets/gadget_model.h"

#include "engine/motion/animator.h"
#include "game/board/fighters/attack_config.h"
#include "game/board/fighters/character_controller.h"
#include "game/board/fighters/hit_step.h"

DESCRIBE_COMPONENT(GadgetModel);
DESCRIBE_COMPONENT(AnomalyGadgetModel);
DESCRIBE_COMPONENT(CharacterGadgetModel);

namespace {
constexpr int framesToBegin = 5;       // if a trigger hasn't started its clip by then, the animator ignores it
constexpr float followSpeed = 5;       // the turret's speed for each unit of distance to its target
constexpr float nearEnough = 0.1f;     // at a smaller distance, the turret doesn't play its walk clip
constexpr float walkSpeedPerUnit = 2;  // the speed of the turret's walk clip for each unit of distance

// The attack clip of a model and the event for each of its shots have the same name.
constexpr const char *attackTrigger = "gadget_action", *shotEvent = "gadget_action";
}  // namespace

void GadgetModel::Construction() {
  _animator = object().first<Animator>(true);
  _animEvents = object().first<AnimEvents>(true);
  if (_animEvents)
    _animEvents->SetGadgetListener([listener = _listener](const ClipEvent& event) { listener->OnEvent(event); });
}

void GadgetModel::OnShown() {
  if (_startSlot) object().setWorldPosition(_startSlot->worldPosition());
}

void GadgetModel::Init(const Template& bulletPrefab, int count, Ref<SceneObject> startSlot) {
  _startSlot = std::move(startSlot);
  _hitsPerShot = ProjectileModel::CountHits(bulletPrefab);
  if (slot) _pool->Spawn(bulletPrefab, slot).WithInitialSize(count);
}

void GadgetModel::SetActionClip(Ptr<const AnimationClip> clip) {
  if (auto animator = object().first<Animator>(true)) animator->replaceClip("action", std::move(clip));
}

void GadgetModel::SetOwner(const Ref<CharacterController>& owner) {
  _direction = owner->Direction();
  if (auto events = object().first<AnimEvents>(true)) events->SetCharacterListener(owner->Listener());
}

// Attacks the target: with a clip of its own if the model has one, and otherwise with a single shot.
void GadgetModel::Activate(Ref<CharacterController> target, Ptr<HitStep> step, Hit atackAction, Command complete) {
  object().setActive(true);
  if (isAnimation) start(DoGadgetAnimation(target->object(), step, atackAction, complete));
  else ShotProjectile(atackAction);
}

// Fires a projectile, which calls `atackAction` for each of its hits. A gadget without projectiles hits at once.
void GadgetModel::ShotProjectile(const Hit& atackAction) {
  auto projectile = _pool->Single();
  if (projectile) {
    projectile->Init(slot->worldPosition(), atackAction);
    return;
  }

  for (int hit = 0; hit < _hitsPerShot; ++hit) atackAction();
}

// Counts a shot of the gadget, and fires it.
void GadgetModel::ActionAttack(HitStep& step, const Hit& atackAction) {
  ++step.indexAttack;
  ShotProjectile(atackAction);
}

// Walks to the target and attacks. After the last shot of the attack, the model is put away.
Task<> GadgetModel::DoGadgetAnimation(Ref<SceneObject> target, Ptr<HitStep> step, Hit makeHit, Command complete) {
  AtScopeExit done([complete] { complete.execute(); });
  _listener->Clear();
  co_await MoveTarget(target);
  co_await PlayAction(step, makeHit);

  bool isLastShot = step->indexAttack == step->countAttack && step->isLast;
  if (isLastShot) co_await PutAway();
}

// Plays the model's clip once, and returns the number of shots in it.
Task<int> GadgetModel::PlayAction(Ptr<HitStep> step, Hit makeHit) {
  int shotsBefore = step->indexAttack;
  _listener->Add(shotEvent, [this, step, makeHit] { ActionAttack(*step, makeHit); });
  co_await Play(attackTrigger, "gadget_finish");
  _listener->Remove(shotEvent);

  // If the clip has no shots, all hits are made now, because the server has already counted their damage.
  int shots = step->indexAttack - shotsBefore;
  if (shots == 0) MakeRemainingHits(*step, makeHit);
  co_return shots;
}

void GadgetModel::MakeRemainingHits(HitStep& step, const Hit& makeHit) {
  int nextHit = step.indexHit;  // counts from 1
  for (int hit = nextHit; hit <= step.countHit; ++hit) makeHit();
  step.indexAttack = step.countAttack;
}

// Plays the clip that `trigger` starts. Waits for the event `lastEvent` in it, or for the end of the clip if there
// is no such event.
Task<> GadgetModel::Play(Text trigger, Text lastEvent) {
  if (!_animator || !_animator->hasParameter(trigger)) co_return;

  auto hasEnded = make<bool>(false);
  _listener->Add(lastEvent, [hasEnded] { *hasEnded = true; });
  _animator->setTrigger(trigger);

  // Wait until the clip has started. This is the case when the animator has reset the trigger.
  for (int frame = 0; frame < framesToBegin && _animator->flag(trigger); ++frame) co_await nextFrame();

  double end = gameClock.game + _animator->stateLength();
  while (!*hasEnded && gameClock.game < end) co_await nextFrame();
  _listener->Remove(lastEvent);
}

// Returns the world x from which the model attacks the target. (In spite of its name, this isn't a distance.)
float GadgetModel::GetTargetDistanceX(const SceneObject& target) const {
  return target.worldPosition().x - distance * _direction;
}

// Moves the model to this world x, and keeps its height.
void GadgetModel::SetWorldX(float x) { object().setWorldPosition({x, object().worldPosition().y}); }

// Moves this model, and not the target: the model walks to the place from which it attacks. The target can move or
// disappear meanwhile.
Task<> GadgetModel::MoveTarget(Ref<SceneObject> target) {
  bool hasArrived = false;
  while (!hasArrived && target) {
    co_await endOfFrame();
    if (!target) break;

    float goal = GetTargetDistanceX(*target);  // a place, in spite of the function's name
    hasArrived = WalkTowards(goal);
  }
  if (_animator) _animator->setWhole("walk", 0);
}

// Moves the model towards `goal`, a world x, as far as it can walk in one frame. Returns true if it has arrived.
bool GadgetModel::WalkTowards(float goal) {
  float x = object().worldPosition().x;
  int moveDirection = goal >= x ? 1 : -1;
  int forwards = moveDirection * _direction;  // -1 if the model walks backwards
  if (_animator) _animator->setWhole("walk", forwards);

  // `scale` is the speed of the game. It counts twice here, because `frame` contains it already. Players don't
  // notice this: only developers can change the speed, and otherwise it is 1.
  double unitsPerSecond = CharacterConfig::CHARACTER_WALK_SPEED * gameClock.scale;
  auto stride = static_cast<float>(unitsPerSecond * gameClock.frame);
  bool hasArrived = std::abs(goal - x) < stride;
  SetWorldX(hasArrived ? goal : x + stride * moveDirection);
  return hasArrived;
}

void AnomalyGadgetModel::Activate(Ref<CharacterController> /*target*/, Ptr<HitStep> step, Hit atackAction,
                                  Command complete) {
  object().setActive(true);
  if (isAnimation) start(Shoot(step, atackAction, complete));
  else ShotProjectile(atackAction);
}

// Plays the turret's shooting clip again and again, until all hits are made. Each shot of the turret is one hit.
Task<> AnomalyGadgetModel::Shoot(Ptr<HitStep> step, Hit makeHit, Command complete) {
  AtScopeExit done([complete] { complete.execute(); });
  Scoped shooting(_isShoot, true);
  StandStill();
  _listener->Clear();  // an interrupted attack may have left its events

  int shotsLeft = step->countHit;
  while (shotsLeft > 0) {
    int shots = co_await PlayAction(step, makeHit);
    if (shots == 0) break;  // the clip has no shots, so PlayAction has made all hits at once
    shotsLeft -= shots;
  }
}

// Follows the target, except while the turret shoots.
void AnomalyGadgetModel::update() {
  if (!_target || _isShoot) return;

  // The speed depends on the distance, so the turret slows down before it arrives.
  float goal = GetTargetDistanceX(*_target);
  float share = std::min(static_cast<float>(gameClock.frame) * followSpeed, 1.f);
  float x = mix(object().worldPosition().x, goal, share);
  SetWorldX(x);

  float wayLeft = goal - x;
  if (std::abs(wayLeft) > nearEnough) Walk(wayLeft);
  else StandStill();
}

// Plays the walk clip. The longer the way to the target, the faster the clip plays. If the turret moves backwards,
// the clip plays backwards, too.
void AnomalyGadgetModel::Walk(float way) {
  if (!_animator) return;

  int moveDirection = way > 0 ? 1 : -1;
  _animator->setSpeed(std::abs(way) * walkSpeedPerUnit);
  _animator->setWhole("walk", moveDirection * _direction);
}

void AnomalyGadgetModel::StandStill() {
  if (!_animator) return;

  _animator->setSpeed(1);
  _animator->setWhole("walk", 0);
}

void CharacterGadgetModel::Construction() {
  _characterController = object().add<CharacterController>();
  GadgetModel::Construction();
}

// Prepares this model, which is a second fighter beside `owner`. The model has a CharacterController, but the
// battle listens only to that of `owner`. So what happens to the model, such as a hit, is passed on to him.
void CharacterGadgetModel::SetOwner(const Ref<CharacterController>& owner) {
  _owner = owner;
  _direction = owner->Direction();

  auto character = makeObject<Character>();
  character->Init(_body);
  _characterController->Init(character, /*data=*/nullptr, _direction);

  _characterController->ShakeCameraAction.add(owner.get(), [owner](Text shake) { owner->ShakeCameraAction(shake); });
  _characterController->HitAction.add(
      owner.get(), [owner](Ref<SceneObject> place, Ptr<HitStep> step) { owner->HitAction(place, step); });
  _characterController->ShowOverkillAction.add(owner.get(), [owner] { owner->ShowOverkillAction(); });
}

void CharacterGadgetModel::OnShown() {
  GadgetModel::OnShown();
  _characterController->SetPositionY();
}

// This gadget is a fighter, too. Lets him attack. The clip of his attack makes the hits, so `atackAction` isn't
// needed.
void CharacterGadgetModel::Activate(Ref<CharacterController> target, Ptr<HitStep> step, Hit /*atackAction*/,
                                    Command complete) {
  auto& helper = *_characterController;  // fights beside the gadget's owner
  object().setActive(true);
  const auto& events = helper.Character()->AnimEvents();
  if (events) events->ResetAttackTurn();  // so that the hits are counted from 1 again

  // The two share their hit points. So if the target reflects a hit, the owner loses health.
  helper.CharacterData = _owner->CharacterData;
  helper.SetTarget(target);
  start(Attack(step, target, complete));
}

Task<> CharacterGadgetModel::Attack(Ptr<HitStep> step, Ref<CharacterController> target, Command complete) {
  AtScopeExit done([complete] { complete.execute(); });
  bool isLastHit = step->indexHit == step->countHit;  // `indexHit` is the number of the hit that follows now
  _listener->Clear();
  co_await AttackFromTo(target, step);

  // The mutant of an anomaly makes only one hit, and leaves after it.
  bool isMutant = step->attackType == HitAttackType::supermutant;
  bool isFinished = isMutant || (step->isLast && isLastHit);
  if (isFinished) co_await PutAway();
}

// Walks to the target, and plays one of the attacks that this model has.
Task<> CharacterGadgetModel::AttackFromTo(Ref<CharacterController> target, Ptr<HitStep> step) {
  auto attacker = _characterController;
  auto attack = attacker->Character()->GetAttackConfig(step->attackType, step->effectType);
  if (!attack) {
    // Without an animation, make the hit at once, because the server has already counted its damage.
    attacker->OnHit({.index = 1, .count = 1}, step);
    logError("Attack not found " + Text(nameOf(step->attackType)));
    co_return;
  }

  attacker->SetFront();
  target->SetBack();
  co_await attacker->MoveTarget(attack->distance);
  co_await attacker->DoAttack(attack->name, step, target);
}
