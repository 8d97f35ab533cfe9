// The functions of CharacterController for the set-up of the fighter, his hit points, and his reactions to hits.
// Its functions for attacks and moves are in character_actions.cpp.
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

constexpr float cornerX = 7;  // the distance of both fighters from the middle at the start
constexpr int backOrder = -9, frontOrder = -8, winOrder = -1;  // drawing order
constexpr float reactionSeconds = 1, fallSeconds = 1;
constexpr float waitPose = 5;      // seconds; the battle waits no longer for the last event of a clip
constexpr uint64_t healTicks = 3;  // healing is shown in this many steps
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

// Returns true for hits that also change the attacker's own hit points. For example, a vampiric hit heals him.
bool ChangesAttacker(HitSpecialType type) {
  using enum HitSpecialType;
  return type == vampiric || type == reflection || type == rage_health || type == shield_reflect;
}

// Returns whether a body looks into the wrong direction. `direction` is the right one: 1 to the right, and -1 to
// the left. All bodies look to the right, unless a negative horizontal scale mirrors them.
bool LooksAway(const SceneObject& object, int direction) {
  float horizontalScale = object.toWorld().a;
  return horizontalScale * static_cast<float>(direction) < 0;
}

// Calculates the damage and the coins of one hit. If an attack has several hits, they share its damage and its
// coins.
void CalculateDamageAndCoins(HitStep& step, MultyAttack hit) {
  step.deltaDamage.CalculateDelta(hit.index, hit.count);
  step.deltaCoins.CalculateDelta(hit.index, hit.count);
}

// Counts the hits of a gadget. Returns which hit of the attack lands now, for example hit 2 of 3.
MultyAttack CountNextHit(HitStep& step) {
  MultyAttack hit{.index = step.indexHit, .count = std::max(step.countHit, 1)};
  ++step.indexHit;
  return hit;
}

// Returns whether a fighter falls by this hit. The server has decided whether the attack ends with a fall.
bool IsFinalHit(const HitStep& step, MultyAttack hit) { return step.isKill && hit.index == hit.count; }

// Returns whether HitTarget() must let the target react to the damage. For a special hit, such as a vampiric one,
// the screen shows a word instead. If the target dodges or blocks, the attack's clip has already started this
// reaction.
bool MustShowDamage(const HitStep& step) {
  bool isDefended = step.IsDefendedBy(HitSpecialType::dodge) || step.IsDefendedBy(HitSpecialType::block);
  return step.specialType == HitSpecialType::none && !isDefended;
}

// Lets the target of a hit dodge it, block it, or take the damage.
void ShowReaction(CharacterController& target, const HitStep& step) {
  if (step.IsDefendedBy(HitSpecialType::dodge)) target.AnimationDodge();
  else if (step.IsDefendedBy(HitSpecialType::block)) target.AnimationBlock();
  else target.AnimationDamage(step.effectType, step.HasAnimationAttack);
}
}  // namespace

CharacterController::CharacterController()
    : effectController(make<EffectController>()), _listener(make<AnimationListener>(this)) {}
CharacterController::~CharacterController() = default;

// Replaces the present character by a new one.
void CharacterController::Init(Keep<::Character> character, Ptr<BattleCharacterData> data, int direction) {
  if (_character) {
    effectController->DeinitCharacter();  // before the body is destroyed, because the effects are attached to it
    if (_character != character) _character->Dispose();
  }

  CharacterData = std::move(data);
  _direction = direction;
  _character = std::move(character);

  effectController->Init(object());  // creates the effects, unless an earlier character has used them already
  if (HasCharacter()) PrepareBody();
}

// Lets the body look towards the opponent, connects its events and effects to this fighter, and shows it.
void CharacterController::PrepareBody() {
  const auto& body = _character->Body();
  if (LooksAway(*body, _direction)) body->setScale(body->scale() * Vec2{-1, 1});  // mirrors it

  const auto& events = _character->AnimEvents();
  if (events) events->SetCharacterListener(_listener);

  auto banner = body->get<CharacterBanner>();
  if (banner) banner->StandBehind();  // so that it doesn't hide the fight

  _characterCharged = body->first<CharacterChargedEffect>(/*alsoHidden=*/true);  // the glow of his glove

  const auto& slots = _character->Slots();
  if (slots)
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
  if (!_character || !_character->Slots()) return nullptr;
  return _character->Slots()->Get(Slot::damage_effect);
}

Ref<Animator> CharacterController::BodyAnimator() const { return _character ? _character->animator : nullptr; }

void CharacterController::SetParameter(std::string_view name, int value) {
  if (Ref<Animator> animator = BodyAnimator()) animator->setWhole(name, value);
}

void CharacterController::SetSpeed(float speed) {
  if (_character) _character->SetSpeed(speed);
}

// ---- Hit points

uint64_t CharacterController::Hitpoint() const { return CharacterData ? CharacterData->Hitpoint() : 0; }

void CharacterController::SetHitpoint(uint64_t value) {
  if (CharacterData) CharacterData->SetHitpoint(value);
}

bool CharacterController::AddDamage(const Ptr<HitStep>& step) {
  uint64_t health = Hitpoint();
  uint64_t damage = step->deltaDamage.Get();
  SetHitpoint(health - std::min(health, damage));
  return health >= damage;
}

// Raises the hit points to `value`, and shows the difference. Does nothing if they are higher already.
void CharacterController::AddHitpoint(uint64_t value) {
  uint64_t before = Hitpoint();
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

// Lowers the hit points to `health`, and shows the difference as damage. Used for damage without an attacker,
// such as poison.
void CharacterController::ShowOwnHit(uint64_t health) {
  uint64_t damage = Hitpoint() - std::min(Hitpoint(), health);
  auto step = make<HitStep>(damage, /*overkill=*/0, /*coins=*/0);
  step->health_my = static_cast<int64_t>(health);
  CalculateDamageAndCoins(*step, {.index = 1, .count = 1});
  AddDamage(step);

  Ref<SceneObject> slot = DamageSlot();
  if (slot) HitAction(slot, step);
  EndHealAction();  // in spite of its name, also reports the end of damage
}

// Shows the new hit points of this fighter, the attacker, if this kind of hit changes them. One of the two
// arguments contains his hit points, and the other one is -1. So `hitpointEnemy` doesn't mean the enemy of this
// fighter.
void CharacterController::ChangeHitpoint(HitSpecialType specialType, int64_t hitpoint, int64_t hitpointEnemy) {
  if (!ChangesAttacker(specialType)) return;

  if (hitpoint >= 0) ChangeHitpointTo(hitpoint);
  if (hitpointEnemy >= 0) ChangeHitpointTo(hitpointEnemy);
}

// Sets the hit points to `health`, and shows the difference as healing or as damage.
void CharacterController::ChangeHitpointTo(uint64_t health) {
  if (health > Hitpoint()) AddHitpoint(health);  // raises the hit points to `health`
  else SubHitpoint(health);                      // lowers the hit points to `health`
}

Task<> CharacterController::HealPlayer(uint64_t target) { return Play(Heal(/*finalHealth=*/target)); }

// Raises the hit points to `finalHealth` in a few steps, and shows each step as a number.
Task<> CharacterController::Heal(uint64_t finalHealth) {
  if (!CharacterData || Hitpoint() >= finalHealth) co_return;

  effectController->ShowHeal();
  uint64_t remaining = finalHealth - Hitpoint();
  uint64_t perStep = (remaining - 1) / healTicks + 1;  // rounded up, so the last step may be smaller

  while (remaining > 0) {
    uint64_t healed = std::min(perStep, remaining);
    HealOnce(healed, /*limit=*/finalHealth);
    co_await seconds(healTickSeconds);
    remaining -= healed;
  }

  co_await seconds(healEndSeconds);
  EndHealAction();
}

// Plays one step of the healing: raises the hit points by `value`, but not above `limit`.
void CharacterController::HealOnce(uint64_t value, uint64_t limit) {
  SoundManager::PlaySound(soundHealing);
  SetHitpoint(std::min(Hitpoint() + value, limit));
  ShowHealHint(value);
}

// ---- The hits of this fighter's attacks

void CharacterController::OnHit(MultyAttack hit, const Ptr<HitStep>& step) {
  if (_target) HitTarget(/*blow=*/hit, /*attack=*/step);
}

// Applies one blow of this fighter's attack to the target, which then reacts to the blow. If the blow ends the
// fight, the beaten fighter falls instead. `blow` is the number of the blow in the attack, for example 2 of 3.
void CharacterController::HitTarget(MultyAttack blow, const Ptr<HitStep>& attack) {
  CalculateDamageAndCoins(*attack, blow);  // stores the damage and the coins of this blow in `attack`
  ChangeAttackerHitpoint(*attack);         // for example if he heals himself by the blow
  ShowHit(attack);

  bool hadEnoughHealth = _target->AddDamage(attack);  // takes the damage from his health
  bool isOverkill = !hadEnoughHealth;                 // brings additional coins
  ShowEarnedCoins(*attack, blow, isOverkill);

  if (IsFinalHit(*attack, blow)) LetBeatenFall(attack->effectType);
  else if (MustShowDamage(*attack)) _target->AnimationDamage(attack->effectType, attack->HasAnimationAttack);
}

// Lets the fighters fall who have no hit points left. The attacker can fall, too, for example because the target
// has reflected the damage.
void CharacterController::LetBeatenFall(FigureType element) {
  bool isAttackerBeaten = CharacterData && Hitpoint() == 0;
  if (isAttackerBeaten) DoAnimationDie();
  if (_target->Hitpoint() == 0) _target->Knockout(element);

  // The fall interrupts the clip of the attack, so the clip won't report the end of the attack. Report it here.
  if (isAttackerBeaten) _listener->SetCompleteAttack();
}

// Called for each hit of this fighter's gadget. Applies the hit's part of the damage to the target. The target
// reacts to the hit, or falls if it is the final one. The hit can also cost the attacker health, for example if the
// target reflects the damage, but he never falls.
void CharacterController::OnHitProjectile(const Ptr<HitStep>& step) {
  if (!_target) return;

  MultyAttack hit = CountNextHit(*step);  // for example hit 2 of 3
  CalculateDamageAndCoins(*step, hit);  // stores the damage and the coins of this hit in `step`

  // The server has decided that the final hit knocks the target out, so his hit points don't matter here.
  if (IsFinalHit(*step, hit)) _target->Knockout(step->effectType);
  else ShowReaction(*_target, *step);

  bool hadEnoughHealth = _target->AddDamage(step);  // takes the damage from his health
  bool isOverkill = !hadEnoughHealth;               // brings additional coins
  ChangeAttackerHitpoint(*step);                    // for example if he heals himself by the hit
  ShowHit(step);
  ShowEarnedCoins(*step, hit, isOverkill);
}

// Shows the attacker's new hit points if the hit has changed them, for example because he heals himself by it.
void CharacterController::ChangeAttackerHitpoint(const HitStep& step) {
  ChangeHitpoint(step.specialType, step.health_my, step.health_opp);
  ChangeHitpoint(step.specialOppType, step.health_opp, step.health_my);
}

void CharacterController::ShowHit(const Ptr<HitStep>& step) {
  _lastHitTime = gameClock.game;
  Ref<SceneObject> slot = _target->DamageSlot();
  if (slot) HitAction(slot, step);
}

// Lets the coins that this hit has earned fly out of the target. `isOverkill` is true if the damage was larger than
// the target's remaining hit points, which brings additional coins.
void CharacterController::ShowEarnedCoins(HitStep& step, MultyAttack hit, bool isOverkill) {
  uint64_t coins = step.deltaCoins.Get();
  if (isOverkill) coins += TakeOverkillCoins(step, hit);
  if (coins != 0) _target->FlyMoneyAction(coins);
}

// Called for a hit that does more damage than the target has hit points. Such an attack brings additional coins,
// `deltaOverkill`. They are divided among the first such hit and all hits after it. Returns the part of this hit.
uint64_t CharacterController::TakeOverkillCoins(HitStep& step, MultyAttack hit) {
  auto& overkill = step.deltaOverkill;
  bool hasCoins = overkill.Value() != 0;
  bool isFirstOverkill = overkill.indexOverkill == 0;

  if (hasCoins && isFirstOverkill) {
    ShowOverkillAction();
    overkill.indexOverkill = hit.index;
  }
  overkill.CalculateDelta(hit.index, hit.count);
  return overkill.Get();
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

// Called when a hit has beaten this fighter. Shows the effect and plays the sound of the hit, and lets him fall.
void CharacterController::Knockout(FigureType element) {
  ShowContact(element);
  DoAnimationDie();
}

// Stops the fighter's move, and plays the clip of a reaction, for example "damage_block". With an empty name, plays
// no clip. After `reactionSeconds`, the animator has its normal speed again.
void CharacterController::React(std::string_view reaction) {
  SetStop();
  if (!reaction.empty()) {
    SetSpeed(CharacterConfig::CHARACTER_DAMAGE_ANIMATION_SPEED);
    SetParameter(reaction);
  }
  OnSpeedReset(/*isOn=*/true, reactionSeconds);
}

// Sets the animator to its normal speed after `delay` seconds. If `isOn` is false, only cancels an earlier call.
void CharacterController::OnSpeedReset(bool isOn, float delay) {
  _speedReset.stop();
  if (isOn) _speedReset = start(ResetSpeedAfter(delay));
}

Task<> CharacterController::ResetSpeedAfter(float delay) {
  co_await seconds(delay);
  SetSpeed(1);
}

Task<> CharacterController::AnimationDie() { return Play(Die()); }

// Plays the fall of the fighter. Bots disappear after it, but the heroes of players stay visible.
Task<> CharacterController::Die() {
  Keep<::Character> fallen = _character;  // a copy, because _character may be the next opponent after the fall
  _listener->IsLock = true;  // the events of a clip can no longer move the fighter
  SetStop();
  SetSpeed(CharacterConfig::CHARACTER_FALL_ANIMATION_SPEED);

  // Cancel the clips that were about to start, so that only the fall is played.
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

// The fighter has beaten an opponent, but not the last one. He rests, is healed, and walks back to his place.
Task<> CharacterController::AnimationWinStep(uint64_t health) {
  SetStop();
  OnSpeedReset(/*isOn=*/false);
  SetSpeed(CharacterConfig::CHARACTER_WALK_ANIMATION_SPEED);

  // The clip "step_win" has events that move the fighter back to his place. A locked listener would ignore them.
  _listener->IsLock = false;
  _listener->Add("heal", [this, health] { run(HealPlayer(health)); });
  SetParameter("step_win");
  SetFrontWin();
  return Play(UntilPoseEnds("background_opened"));
}

// Waits until the clip of a pose reaches `event`, which is its last event.
Task<> CharacterController::UntilPoseEnds(Text event) {
  Command ended;
  _listener->Add(event, [ended] { ended.execute(); });
  co_await WaitForEnd(ended, waitPose);

  // Some clips lack the event "heal" or `event`. So report both events here. If the clip has had them, this does
  // nothing, because each callback is called only once.
  _listener->OnEvent({.text = "heal"});
  _listener->OnEvent({.text = event});
}

Task<bool> CharacterController::WaitForEnd(Command ended, float timeout) {
  auto isLate = make<bool>(false);
  _lastHitTime = gameClock.game;  // the timeout begins now
  Routine watch = start(ExecuteIfLate(ended, timeout, isLate));
  AtScopeExit stopWatch([&] { watch.stop(); });

  co_await ended;
  co_return !*isLate;
}

// Ends the wait for a clip that doesn't report its end. If no hit has landed for `timeout` seconds, sets `isLate`
// to true and executes `ended`.
Task<> CharacterController::ExecuteIfLate(Command ended, float timeout, Ptr<bool> isLate) {
  auto remaining = [&] { return _lastHitTime + timeout - gameClock.game; };  // each hit extends the wait
  while (remaining() > 0) co_await seconds(remaining());

  *isLate = true;
  ended.execute();
}

void CharacterController::AnimationWin() {
  _listener->IsLock = true;  // the events of a clip can no longer move the fighter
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
