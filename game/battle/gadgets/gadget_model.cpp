#include "game/battle/gadgets/gadget_model.h"

#include "engine/motion/animator.h"
#include "game/board/fighters/attack_config.h"
#include "game/board/fighters/character_controller.h"
#include "game/board/fighters/hit_step.h"

DESCRIBE_COMPONENT(GadgetModel);
DESCRIBE_COMPONENT(AnomalyGadgetModel);
DESCRIBE_COMPONENT(CharacterGadgetModel);

namespace {
constexpr int framesToBegin = 5;                 // a trigger that has led nowhere by then never will
constexpr float followSpeed = 5;                 // share of the way in a second
constexpr float nearEnough = 0.1f;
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
  _hitsPerAttack = ProjectileModel::CountHits(bulletPrefab);
  if (slot) _pool->Spawn(bulletPrefab, slot).WithInitialSize(count);
}

void GadgetModel::SetActionClip(Ptr<const AnimationClip> clip) {
  if (auto animator = object().first<Animator>(true)) animator->replaceClip("action", std::move(clip));
}

void GadgetModel::SetOwner(const Ref<CharacterController>& owner) {
  _direction = owner->Direction();
  if (auto events = object().first<AnimEvents>(true)) events->SetCharacterListener(owner->Listener());
}

void GadgetModel::Activate(Ref<CharacterController> target, Ptr<HitStep> step, Hit atackAction, Command complete) {
  object().setActive(true);
  if (isAnimation) start(DoGadgetAnimation(target->object(), step, atackAction, complete));
  else ShotProjectile(atackAction);
}

// What can't shoot hits all the same: the server's damage must land.
void GadgetModel::ShotProjectile(const Hit& atackAction) {
  if (auto projectile = _pool->Single()) return projectile->Init(slot->worldPosition(), atackAction);
  for (int hit = 0; hit < _hitsPerAttack; ++hit) atackAction();
}

void GadgetModel::ActionAttack(HitStep& step, const Hit& atackAction) {
  ++step.indexAttack;
  ShotProjectile(atackAction);
}

Task<> GadgetModel::DoGadgetAnimation(Ref<SceneObject> target, Ptr<HitStep> step, Hit atackAction, Command complete) {
  AtScopeExit done([complete] { complete.execute(); });
  _listener->Clear();
  co_await MoveTarget(target);
  co_await PlayAction(step, atackAction);
  if (step->indexAttack == step->countAttack && step->isLast) co_await PutAway();
}

Task<int> GadgetModel::PlayAction(Ptr<HitStep> step, Hit atackAction) {
  int before = step->indexAttack;
  _listener->Add("gadget_action", [this, step, atackAction] { ActionAttack(*step, atackAction); });
  co_await Play("gadget_action", "gadget_finish");
  _listener->Remove("gadget_action");
  int shots = step->indexAttack - before;
  if (shots > 0) co_return shots;
  for (int hit = step->indexHit; hit <= step->countHit; ++hit) atackAction();
  step->indexAttack = step->countAttack;
  co_return 0;
}

Task<> GadgetModel::Play(Text trigger, Text lastEvent) {
  if (!_animator || !_animator->hasParameter(trigger)) co_return;
  Command heard;
  _listener->Add(lastEvent, [heard] { heard.execute(); });
  _animator->setTrigger(trigger);
  for (int frame = 0; frame < framesToBegin && _animator->flag(trigger); ++frame) co_await nextFrame();
  double end = gameClock.game + _animator->stateLength();
  while (!heard.isDone() && gameClock.game < end) co_await nextFrame();
  _listener->Remove(lastEvent);
}

float GadgetModel::GetTargetDistanceX(const SceneObject& target) const {
  return target.worldPosition().x - distance * _direction;
}

void GadgetModel::SetWorldX(float x) { object().setWorldPosition({x, object().worldPosition().y}); }

Task<> GadgetModel::MoveTarget(Ref<SceneObject> target) {
  for (bool isMove = true; isMove && target;) {
    co_await endOfFrame();
    if (!target) break;
    float x = object().worldPosition().x, goal = GetTargetDistanceX(*target);
    int way = goal >= x ? 1 : -1;
    auto stride = static_cast<float>(CharacterConfig::CHARACTER_WALK_SPEED * gameClock.frame * gameClock.scale);
    if (_animator) _animator->setWhole("walk", way * _direction);
    isMove = std::abs(goal - x) >= stride;
    SetWorldX(isMove ? x + stride * way : goal);
  }
  if (_animator) _animator->setWhole("walk", 0);
}

void AnomalyGadgetModel::Activate(Ref<CharacterController> /*target*/, Ptr<HitStep> step, Hit atackAction,
                                  Command complete) {
  object().setActive(true);
  if (isAnimation) start(Shoot(step, atackAction, complete));
  else ShotProjectile(atackAction);
}

Task<> AnomalyGadgetModel::Shoot(Ptr<HitStep> step, Hit atackAction, Command complete) {
  AtScopeExit done([complete] { complete.execute(); });
  Scoped shooting(_isShoot, true);
  if (_animator) {
    _animator->setSpeed(1);
    _animator->setWhole("walk", 0);
  }
  _listener->Clear();
  for (int left = step->countHit; left > 0;) {
    int shots = co_await PlayAction(step, atackAction);
    left = shots > 0 ? left - shots : 0;
  }
}

void AnomalyGadgetModel::update() {
  if (!_target || _isShoot) return;
  float goal = GetTargetDistanceX(*_target);
  float x = mix(object().worldPosition().x, goal, std::min(static_cast<float>(gameClock.frame) * followSpeed, 1.f));
  SetWorldX(x);
  if (!_animator) return;
  float gap = std::abs(goal - x);
  bool isWalking = gap > nearEnough;
  _animator->setSpeed(isWalking ? gap * 2 : 1);
  _animator->setWhole("walk", !isWalking ? 0 : goal >= x ? _direction : -_direction);
}

void CharacterGadgetModel::Construction() {
  _characterController = object().add<CharacterController>();
  GadgetModel::Construction();
}

void CharacterGadgetModel::SetOwner(const Ref<CharacterController>& owner) {
  _owner = owner;
  _direction = owner->Direction();
  auto character = makeObject<Character>();
  character->Init(_body);
  _characterController->Init(character, nullptr, _direction);
  _characterController->ShakeCameraAction.add(owner.get(), [owner](Text shake) { owner->ShakeCameraAction(shake); });
  _characterController->HitAction.add(
      owner.get(), [owner](Ref<SceneObject> place, Ptr<HitStep> step) { owner->HitAction(place, step); });
  _characterController->ShowOverkillAction.add(owner.get(), [owner] { owner->ShowOverkillAction(); });
}

void CharacterGadgetModel::OnShown() {
  GadgetModel::OnShown();
  _characterController->SetPositionY();
}

void CharacterGadgetModel::Activate(Ref<CharacterController> target, Ptr<HitStep> step, Hit /*atackAction*/,
                                    Command complete) {
  object().setActive(true);
  if (const auto& events = _characterController->Character()->AnimEvents()) events->ResetAttackTurn();
  _characterController->CharacterData = _owner->CharacterData;
  _characterController->SetTarget(target);
  start(Attack(step, target, complete));
}

Task<> CharacterGadgetModel::Attack(Ptr<HitStep> step, Ref<CharacterController> target, Command complete) {
  AtScopeExit done([complete] { complete.execute(); });
  bool isLastHit = step->countHit == step->indexHit;
  _listener->Clear();
  co_await AttackFromTo(target, step);
  if ((step->isLast && isLastHit) || step->attackType == HitAttackType::supermutant) co_await PutAway();
}

Task<> CharacterGadgetModel::AttackFromTo(Ref<CharacterController> target, Ptr<HitStep> step) {
  auto attacker = _characterController;
  auto attack = attacker->Character()->GetAttackConfig(step->attackType, step->effectType);
  if (!attack) {
    attacker->OnHit({.index = 1, .count = 1}, step);
    logError("Attack not found " + Text(nameOf(step->attackType)));
    co_return;
  }
  attacker->SetFront();
  target->SetBack();
  co_await attacker->MoveTarget(attack->distance);
  co_await attacker->DoAttack(attack->name, step, target);
}
