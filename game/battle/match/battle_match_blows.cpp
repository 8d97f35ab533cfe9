// The functions of BattleMatch that change a fighter's health, and those that let him fall and get up again.
#include "engine/motion/clip.h"
#include "game/battle/battle_answers.h"
#include "game/battle/effects/effect_controller.h"
#include "game/battle/gadgets/gadget.h"
#include "game/battle/match/battle_match.h"
#include "game/board/fighters/attack_config.h"
#include "game/board/fighters/battle_character_data.h"
#include "game/board/fighters/character_controller.h"
#include "game/board/fighters/hit_step.h"
#include "game/core/sound_manager.h"

namespace {
constexpr const char *soundKnockout = "Hint_knockout", *soundDeath = "You_lose";
constexpr float endMusicFade = 3, fallMusicFade = 1, getUpMusicFade = 2;
constexpr double beforeVictoryPose = 1, victoryPose = 1.5;
constexpr double buffHitDelay = 0.5;  // seconds until the effect of a buff reaches the player's fighter

uint64_t HealthOf(const BattleMatch::Fighter& fighter) { return fighter->CharacterData->Hitpoint(); }

// Stops a fighter whom a hit is pushing back. (In spite of its name, ResetSpeedAnimation also stops his move.)
void EndPushBack(const BattleMatch::Fighter& fighter) { fighter->ResetSpeedAnimation(); }

// Lets a fighter walk until there is this gap between him and his opponent.
Task<> WalkToOpponent(const BattleMatch::Fighter& fighter, float gap) { return fighter->MoveTarget(gap); }

// Lets the attacker follow a target that his last hit has pushed back. Doesn't wait until he has arrived.
void FollowPushedTarget(const BattleMatch::Fighter& attacker, const BattleMatch::Fighter& target, float gap) {
  EndPushBack(target);
  run(WalkToOpponent(attacker, gap));
}

// Returns whether the fighter puts his gadget away after this hit.
bool IsLastHitOfGadget(const HitStep& step) {
  // In some battles, a mutant helps the opponent. The mutant counts as a gadget, and leaves after a single hit,
  // even if the opponent himself goes on with the attack.
  bool isMutantsHit = step.attackType == HitAttackType::supermutant;
  return isMutantsHit || step.isLast;
}

// Tells the screen that a change of health is complete. (In spite of its name, EndHealAction is also for damage.)
void ReportNewHealth(const BattleMatch::Fighter& fighter) { fighter->EndHealAction(); }

// Divides `total` into equal parts for `count` hits. The last hit also gets the remainder. Example: for 3 hits, 11 is
// divided into 3, 3 and 5.
List<uint64_t> DivideDamage(uint64_t total, int count) {
  uint64_t part = total / count;
  uint64_t remainder = total % count;

  List<uint64_t> parts(count, part);
  parts.back() += remainder;
  return parts;
}

// Lowers a fighter's health by `damage`, and shows this number. Used for damage without an attack.
void Hurt(const BattleMatch::Fighter& fighter, uint64_t damage) {
  auto hit = make<HitStep>(damage, /*overkill=*/0, /*coins=*/0);
  hit->deltaDamage.CalculateDelta(/*index=*/1, /*count=*/1);
  fighter->AddDamage(hit);
  fighter->HitAction(fighter->DamageSlot(), hit);
}

Ptr<const AnimationClip> ClipOf(const Gadget& gadget, GadgetAnimationType type) {
  auto path = gadget.info->GetAnimation(type);
  return path.empty() ? nullptr : AnimationClip::find(path);
}
}  // namespace

// Plays one hit, by the attacker himself or by his gadget.
Task<> BattleMatch::Step(Fighter attacker, Fighter target, Ptr<HitStep> step) {
  co_await UntilHealed();
  EndPushBack(target);
  attacker->SetFront();
  target->SetBack();

  if (step->gadget) co_await AttackGadget(attacker, target, step);
  else co_await AttackFromTo(attacker, target, step);
}

// Lets the attacker walk to the target and attack without a gadget.
Task<> BattleMatch::AttackFromTo(Fighter attacker, Fighter target, Ptr<HitStep> step) {
  auto attack = attacker->Character()->GetAttackConfig(step->attackType, step->effectType);
  if (!attack) {
    // Without an animation, the attacker hits at once, because the server has already counted the damage.
    attacker->OnHit({.index = 1, .count = 1}, step);
    logError("Attack not found " + nameOf(step->attackType));
    co_return;
  }

  co_await WalkToOpponent(attacker, attack->distance);
  co_await attacker->DoAttack(attack->name, step, target);

  bool isTargetStanding = !step->isKill;
  if (step->isLast && isTargetStanding) FollowPushedTarget(attacker, target, attack->distance);
}

// Plays a hit with a gadget: the fighter takes it out, attacks, and puts it away after the last hit.
Task<> BattleMatch::AttackGadget(Fighter attacker, Fighter target, Ptr<HitStep> step) {
  auto info = step->gadget->info;
  co_await TakeGadgetOut(attacker, step->gadget);  // plays no clip if he holds the gadget already
  if (info->distance > 0) co_await WalkToOpponent(attacker, info->distance);
  co_await attacker->DoAttackGadget(step, target);

  if (!IsLastHitOfGadget(*step)) co_return;

  EndPushBack(target);  // the gadget's hits can push him back
  co_await PutGadgetAway(attacker, step);
}

// Lets the fighter take his gadget out. For some gadgets, he first walks up to his opponent.
Task<> BattleMatch::TakeGadgetOut(Fighter attacker, Ptr<Gadget> gadget) {
  float distance = gadget->info->beforeActivateDistance;
  if (distance > 0) co_await WalkToOpponent(attacker, distance);

  auto clip = ClipOf(*gadget, GadgetAnimationType::gadget_activate);
  if (!clip) co_return;
  gadget->ShowGadget(true);
  co_await attacker->ActivateGadget(clip->length);
}

// Lets the fighter put his gadget away. Doesn't wait for the player's fighter, so that the player can soon move.
Task<> BattleMatch::PutGadgetAway(Fighter attacker, Ptr<HitStep> step) {
  if (attacker->ISMy) run(attacker->DeactivateGadget(step));
  else co_await attacker->DeactivateGadget(step);
}

// Gives the player's fighter the attack clips for this gadget.
Task<> BattleMatch::GadgetOvveridePlayer(Ptr<Gadget> gadget) {
  for (auto type : valuesOf<GadgetAnimationType>()) {
    auto clip = ClipOf(*gadget, type);
    if (clip) co_await Player()->OverrideAnimationTask(nameOf(type), clip);
  }
}

// Gives the opponent the attack clips for this gadget.
void BattleMatch::GadgetOvverideEnemy(const Ptr<Gadget>& gadget) {
  for (auto type : valuesOf<GadgetAnimationType>()) {
    auto clip = ClipOf(*gadget, type);
    if (clip) Enemy()->OverrideAnimation(nameOf(type), clip);
  }
}

void BattleMatch::HitHammerAsync(int delayHit, int count, uint64_t health) { start(Hammer(delayHit, count, health)); }

// Lowers the opponent's health to `health`, in `count` hits with a pause of `delayHit` milliseconds after each.
Task<> BattleMatch::Hammer(int delayHit, int count, uint64_t health) {
  co_await UntilHealed();  // while the opponent is being healed, his health still rises
  bool hasDamage = count > 0 && health < EnemyHitpoint();
  if (!hasDamage) co_return;

  uint64_t totalDamage = EnemyHitpoint() - health;
  auto damages = DivideDamage(totalDamage, count);
  for (uint64_t damage : damages) {
    Hurt(Enemy(), damage);
    co_await milliseconds(delayHit);
  }

  ReportNewHealth(Enemy());
  if (health == 0) Enemy()->DoAnimationDie();
}

// Lowers the opponent's health to `health`.
Task<> BattleMatch::HitEnemy(uint64_t health) {
  co_await UntilHealed();
  Enemy()->HitByHealth(health);
}

void BattleMatch::HealPlayer(uint64_t health) { _playerHealing = start(Heal(Player(), health, _playerHealing)); }
void BattleMatch::HealEnemy(uint64_t health) { _enemyHealing = start(Heal(Enemy(), health, _enemyHealing)); }

// Heals a fighter as soon as his earlier healing has ended. Ends when he has the new health, although the animation
// can take longer.
Task<> BattleMatch::Heal(Fighter fighter, uint64_t health, Routine earlierHealing) {
  co_await earlierHealing.ended();
  auto healing = fighter->HealPlayer(health);  // in spite of its name, also heals opponents
  while (!healing.isDone() && HealthOf(fighter) < health) co_await nextFrame();
}

Task<> BattleMatch::UntilHealed() {
  co_await _playerHealing.ended();
  co_await _enemyHealing.ended();
}

// Lowers the health of the player's fighter to `health`, because the battle's anomaly hurts him.
Task<> BattleMatch::AnomalyHitPlayer(uint64_t health, AnomalyType type) {
  if (HealthOf(Player()) == 0) co_return;
  if (type == AnomalyType::radiation) Player()->effectController->ShowRadiationEffect();
  co_await HurtPlayer(health, 0);
}

// Lowers the health of the player's fighter to `health`, because a buff of the boss hurts him.
Task<> BattleMatch::BuffHitPlayer(uint64_t health, BossBuffType type) {
  if (HealthOf(Player()) == 0) co_return;
  if (type == BossBuffType::boss_mine_field) Player()->effectController->ShowBuffMineEffect();
  if (type == BossBuffType::boss_poison_blocks) Player()->effectController->ShowBuffPoisonEffect();
  co_await HurtPlayer(health, buffHitDelay);
}

// Lowers the health of the player's fighter to `health`. If it is 0, plays his knockout.
Task<> BattleMatch::HurtPlayer(uint64_t health, double delay) {
  if (delay > 0) co_await seconds(delay);
  co_await UntilHealed();

  auto player = Player();
  uint64_t healthBefore = HealthOf(player);
  uint64_t damage = healthBefore > health ? healthBefore - health : 0;
  Hurt(player, damage);
  ReportNewHealth(player);

  bool isKnockedOut = HealthOf(player) == 0;
  if (!isKnockedOut) co_return;

  player->EndCharged();  // his glove stops glowing
  co_await player->AnimationDie();
}

Task<> BattleMatch::BattleWin() { return BattleWinCoroutine(Player(), soundKnockout); }
Task<> BattleMatch::BattleArenaLose() { return BattleWinCoroutine(Enemy(), soundDeath); }

Task<> BattleMatch::BattleWinCoroutine(Fighter winner, Text sound) {
  SoundManager::PlaySound(sound);
  SoundManager::StopMusic(endMusicFade);
  co_await seconds(beforeVictoryPose);
  winner->AnimationWin();
  co_await seconds(victoryPose);
}

Task<> BattleMatch::BattleLosePlayerAsync() {
  SoundManager::PlaySound(soundDeath);
  return PlayKnockout(Player());
}

Task<> BattleMatch::PlayKnockout(Fighter fighter) {
  SoundManager::StopMusic(fallMusicFade);
  fighter->CharacterData->SetHitpoint(0);  // empties his health bar
  return fighter->AnimationDie();
}

// Lets the player's fighter get up with the health that the server has sent, if it has sent any.
Task<> BattleMatch::Revive(Ptr<BattleArr> action) {
  std::optional<uint64_t> health;
  if (action->IsHealthMy()) health = action->HealthMy();
  return GetUp(Player(), health);
}

Task<> BattleMatch::ReviveEnemy(Ptr<BattleArr> action) { return GetUp(Enemy(), action->HealthOpp()); }

// Lets a fighter get up with this health, and walk back to his place. If `health` is empty, he is standing already,
// and only walks back.
Task<> BattleMatch::GetUp(Fighter fighter, std::optional<uint64_t> health) {
  SoundManager::ResumeMusic(getUpMusicFade);
  if (health) co_await fighter->AnimationResurrect(*health);
  co_await WalkToOpponent(fighter, CharacterController::meetingDistance);
}

// Lets the player's fighter rest before the next opponent comes. He gets back some of his health.
Task<> BattleMatch::WinPlayerAsync(Ptr<BattleArr> action) {
  co_await nextFrame();
  co_await UntilHealed();
  if (action->IsHealthMy()) co_await Player()->AnimationWinStep(action->HealthMy());
}
