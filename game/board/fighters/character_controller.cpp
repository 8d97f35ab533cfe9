// The fighter's state, his hit points, and how he takes what happens to him.
#include "game/board/fighters/character_controller.h"

#include "engine/motion/animator.h"
#include "game/battle/effects/effect_controller.h"
#include "game/board/fighters/battle_character_data.h"
#include "game/board/fighters/body_parts.h"
#include "game/board/fighters/hit_step.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(CharacterController);

namespace {
using Slot = CharacterSlots::SlotType;

constexpr float cornerX = 7;
constexpr int backOrder = -9, frontOrder = -8, winOrder = -1;
constexpr float reactionSeconds = 1, fallSeconds = 1;
constexpr float waitPose = 5;  // seconds after which the battle goes on without a pose's last event
constexpr uint64_t healTicks = 3;
constexpr float healTickSeconds = 0.3f, healEndSeconds = 0.5f;
constexpr const char* soundHealing = "Hero_Healing";

const char* DamageSound(FigureType element) {
  switch (element) {
    case FigureType::fire: return "Damage_Fire";
    case FigureType::poison: return "Damage_Poison";
    case FigureType::ice: return "Damage_Ice";
    case FigureType::electro: return "Damage_Electric";
    case FigureType::beast: return "Damage_Physic";
    default: return "Damage_Taken";
  }
}

bool ChangesAttacker(HitSpecialType type) {
  using enum HitSpecialType;
  return type == vampiric || type == reflection || type == rage_health || type == shield_reflect;
}

void Split(HitStep& step, MultyAttack hit) {
  step.deltaDamage.CalculateDelta(hit.index, hit.count);
  step.deltaCoins.CalculateDelta(hit.index, hit.count);
}
}  // namespace

CharacterController::CharacterController()
    : effectController(make<EffectController>()), _listener(make<AnimationListener>(this)) {}
CharacterController::~CharacterController() = default;

void CharacterController::Init(Keep<::Character> character, Ptr<BattleCharacterData> data, int direction) {
  effectController->Init(object());
  if (_character) {
    effectController->DeinitCharacter();
    if (_character != character) _character->Dispose();
  }
  CharacterData = std::move(data);
  _direction = direction;
  _character = std::move(character);
  if (!HasCharacter()) return;

  const auto& body = _character->Body();
  if (body->toWorld().a * static_cast<float>(direction) < 0) body->setScale(body->scale() * Vec2{-1, 1});
  if (const auto& events = _character->AnimEvents()) events->SetCharacterListener(_listener);
  if (auto banner = body->get<CharacterBanner>()) banner->StandBehind();
  _characterCharged = body->first<CharacterChargedEffect>(true);
  if (const auto& slots = _character->Slots())
    effectController->InitCharacter(slots->Get(Slot::attack_effect), slots->Get(Slot::damage_effect),
                                    slots->Get(Slot::heal_effect), slots->Get(Slot::shield_buff));
  _character->EnableAnimation(true);
  _character->Show(true);
}

void CharacterController::deactivated() { _moveState = CharacterMoveState::stop; }

void CharacterController::ResetPosition() { object().setLocalPosition({-cornerX * static_cast<float>(_direction), 0}); }

void CharacterController::SetFront() { object().setSorting(frontOrder); }
void CharacterController::SetBack() { object().setSorting(backOrder); }
void CharacterController::SetFrontWin() { object().setSorting(winOrder); }

Ref<SceneObject> CharacterController::DamageSlot() const {
  return _character && _character->Slots() ? _character->Slots()->Get(Slot::damage_effect) : nullptr;
}

Ref<Animator> CharacterController::BodyAnimator() const { return _character ? _character->animator : nullptr; }

void CharacterController::SetParameter(std::string_view name, int value) {
  if (auto animator = BodyAnimator()) animator->setWhole(name, value);
}

void CharacterController::SetSpeed(float speed) {
  if (_character) _character->SetSpeed(speed);
}

// ---- Hit points

uint64_t CharacterController::Hitpoint() const { return CharacterData ? CharacterData->Hitpoint() : 0; }

void CharacterController::SetHitpoint(uint64_t value) {
  if (CharacterData) CharacterData->Hitpoint(value);
}

bool CharacterController::AddDamage(const Ptr<HitStep>& step) {
  uint64_t health = Hitpoint(), damage = step->deltaDamage.Get();
  SetHitpoint(health - std::min(health, damage));
  return health >= damage;
}

void CharacterController::AddHitpoint(uint64_t value) {
  auto before = Hitpoint();
  if (value <= before) return;
  SetHitpoint(value);
  ShowHealHint(value - before);
  EndHealAction();
}

void CharacterController::SubHitpoint(uint64_t value) {
  if (value < Hitpoint()) ShowOwnHit(value);
}

void CharacterController::HitByHealth(uint64_t health) {
  ShowOwnHit(health);
  if (health == 0) DoAnimationDie();
}

// A hit from nobody, which leaves him at most this much.
void CharacterController::ShowOwnHit(uint64_t health) {
  auto step = make<HitStep>(Hitpoint() - std::min(Hitpoint(), health), 0, 0);
  step->health_my = static_cast<int64_t>(health);
  Split(*step, {.index = 1, .count = 1});
  AddDamage(step);
  if (auto slot = DamageSlot()) HitAction(slot, step);
  EndHealAction();
}

void CharacterController::ChangeHitpoint(HitSpecialType specialType, int64_t hitpoint, int64_t hitpointEnemy) {
  if (!ChangesAttacker(specialType)) return;
  for (int64_t value : {hitpoint, hitpointEnemy}) {
    if (value < 0) continue;
    AddHitpoint(static_cast<uint64_t>(value));
    SubHitpoint(static_cast<uint64_t>(value));
  }
}

Task<> CharacterController::HealPlayer(uint64_t target) { return Play(Heal(target)); }

Task<> CharacterController::Heal(uint64_t target) {
  if (Hitpoint() >= target || !CharacterData) co_return;
  effectController->ShowHeal();
  uint64_t tick = (target - Hitpoint() - 1) / healTicks + 1;
  for (uint64_t left = target - Hitpoint(); left > 0; left -= tick) {  // a blow in its last pause isn't healed away
    tick = std::min(tick, left);
    SoundManager::PlaySound(soundHealing);
    SetHitpoint(std::min(Hitpoint() + tick, target));
    ShowHealHint(tick);
    co_await seconds(healTickSeconds);
  }
  co_await seconds(healEndSeconds);
  EndHealAction();
}

// ---- His blows land

void CharacterController::OnHit(MultyAttack data, const Ptr<HitStep>& step) {
  if (!_target) return;
  Split(*step, data);
  ApplySpecials(*step);
  ShowHit(step);
  PayCoins(*step, data, !_target->AddDamage(step));

  if (data.index != data.count || !step->isKill) {
    if (step->specialType == HitSpecialType::none) _target->AnimationDamage(step->effectType, step->HasAnimationAttack);
    return;
  }
  bool hasFallen = CharacterData && Hitpoint() == 0;
  if (hasFallen) DoAnimationDie();
  if (_target->Hitpoint() == 0) _target->Knockout(step->effectType);
  if (hasFallen) _listener->SetCompleteAttack();
}

void CharacterController::OnHitProjectile(const Ptr<HitStep>& step) {
  if (!_target) return;
  MultyAttack hit{.index = step->indexHit, .count = std::max(step->countHit, 1)};
  Split(*step, hit);
  if (hit.index == hit.count && step->isKill) _target->Knockout(step->effectType);
  else if (step->specialType == HitSpecialType::dodge) _target->AnimationDodge();
  else if (step->specialType == HitSpecialType::block) _target->AnimationBlock();
  else _target->AnimationDamage(step->effectType, step->HasAnimationAttack);

  bool isOverkill = !_target->AddDamage(step);
  ApplySpecials(*step);
  ShowHit(step);
  PayCoins(*step, hit, isOverkill);
  ++step->indexHit;
}

void CharacterController::ApplySpecials(const HitStep& step) {
  ChangeHitpoint(step.specialType, step.health_my, step.health_opp);
  ChangeHitpoint(step.specialOppType, step.health_opp, step.health_my);
}

void CharacterController::ShowHit(const Ptr<HitStep>& step) {
  _lastBlow = gameClock.game;
  if (auto slot = _target->DamageSlot()) HitAction(slot, step);
}

// From the first hit that is too much on, the coins for the overkill are shared among the hits that are left.
void CharacterController::PayCoins(HitStep& step, MultyAttack hit, bool isOverkill) {
  uint64_t coins = step.deltaCoins.Get();
  if (isOverkill) {
    auto& overkill = step.deltaOverkill;
    if (overkill.indexOverkill == 0 && overkill.Value() != 0) {
      ShowOverkillAction();
      overkill.indexOverkill = hit.index;
    }
    overkill.CalculateDelta(hit.index, hit.count);
    coins += overkill.Get();
  }
  if (coins != 0) _target->FlyMoneyAction(coins);
}

// ---- Reactions and poses

void CharacterController::AnimationBlock() {
  SoundManager::PlaySound("Block");
  React("damage_block");
}

void CharacterController::AnimationDodge() {
  SoundManager::PlaySound("Dodge");
  React("damage_dodge");
}

void CharacterController::AnimationDamage(FigureType element, bool isPushed) {
  ShowContact(element);
  React(isPushed ? "damage_take" : "");
}

void CharacterController::ShowContact(FigureType element) {
  effectController->ShowDamage(element);
  SoundManager::PlaySound(DamageSound(element));
}

// The last blow is seen and heard like any other.
void CharacterController::Knockout(FigureType element) {
  ShowContact(element);
  DoAnimationDie();
}

void CharacterController::React(std::string_view reaction) {
  SetStop();
  if (!reaction.empty()) {
    SetSpeed(CharacterConfig::CHARACTER_DAMAGE_ANIMATION_SPEED);
    SetParameter(reaction);
  }
  OnSpeedReset(true, reactionSeconds);
}

void CharacterController::OnSpeedReset(bool isOn, float delay) {
  _speedReset.stop();
  if (!isOn) return;
  _speedReset = start([](this auto, CharacterController* fighter, float delay) -> Task<> {
    co_await seconds(delay);
    fighter->SetSpeed(1);
  }(this, delay));
}

Task<> CharacterController::AnimationDie() { return Play(Die()); }

// The next opponent may stand in his place before he has finished falling.
Task<> CharacterController::Die() {
  auto fallen = _character;
  _listener->IsLock = true;
  SetStop();
  SetSpeed(CharacterConfig::CHARACTER_FALL_ANIMATION_SPEED);
  for (const char* pending : {"damage_take", "damage_block", "damage_dodge", "resurrect"}) SetParameter(pending, 0);
  SetParameter("defeat");
  co_await seconds(fallSeconds);
  if (!IsPlayer && fallen) fallen->Show(false);
}

Task<> CharacterController::AnimationResurrect(uint64_t health) {
  SetSpeed(1);
  SetParameter("resurrect");
  _listener->Add("heal", [this, health] {
    run(HealPlayer(health));
    effectController->ShowHeal();
  });
  return Play(UntilPoseEnds("resurrected"));
}

Task<> CharacterController::AnimationWinStep(uint64_t health) {
  SetStop();
  OnSpeedReset(false);
  SetSpeed(CharacterConfig::CHARACTER_WALK_ANIMATION_SPEED);
  _listener->IsLock = false;  // he goes back to his corner also when he has won without a blow
  _listener->Add("heal", [this, health] { run(HealPlayer(health)); });
  SetParameter("step_win");
  SetFrontWin();
  return Play(UntilPoseEnds("background_opened"));
}

// A clip that lacks its events neither holds up the battle nor withholds the healing.
Task<> CharacterController::UntilPoseEnds(Text event) {
  Command ended;
  _listener->Add(event, [ended] { ended.execute(); });
  co_await Within(waitPose, ended);
  _listener->OnEvent({.text = "heal"});
  _listener->OnEvent({.text = event});
}

Task<bool> CharacterController::Within(float time, Command command) {
  bool isLate = false;
  _lastBlow = gameClock.game;
  auto watch = start([](this auto, const double* lastBlow, float time, Command command, bool* isLate) -> Task<> {
    for (double left; (left = *lastBlow + time - gameClock.game) > 0;) co_await seconds(left);
    *isLate = true;
    command.execute();
  }(&_lastBlow, time, command, &isLate));
  AtScopeExit end([&] { watch.stop(); });
  co_await command;
  co_return !isLate;
}

void CharacterController::AnimationWin() {
  _listener->IsLock = true;
  SetSpeed(1);
  SetParameter("victory");
}

// ---- The charged glove

Ref<SceneObject> CharacterController::GetGlove() const {
  return _characterCharged ? _characterCharged->Glove() : nullptr;
}

void CharacterController::SetCharged(bool state, FigureType type) {
  if (_characterCharged) _characterCharged->Show(state, type);
}

void CharacterController::EndCharged() {
  if (_characterCharged) _characterCharged->OffCharged();
}
