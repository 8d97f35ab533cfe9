// The functions of BattleMatch for the set-up, and for all that is shown around the fighters. Those for their hits
// are in battle_match_blows.cpp.
#include "game/battle/match/battle_match.h"

#include "engine/draw/screen.h"
#include "engine/draw/view.h"
#include "engine/motion/animator.h"
#include "engine/ui/ref_helpers.h"
#include "game/battle/battle_send_server_data.h"
#include "game/battle/effects/effect_controller.h"
#include "game/battle/match/battle_spawner.h"
#include "game/board/fighters/body_parts.h"
#include "game/board/fighters/hit_step.h"
#include "game/config/app_settings.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(BattleMatch);

namespace {
constexpr int damageNumbers = 10, healNumbers = 4;  // how many are created in advance
constexpr double openingPause = 0.5;                // seconds
constexpr float aidKitShare = 0.3f;                 // first aid is offered at 30 % of the full health, or less

// Makes the scenery a little darker, so that the fighters stand out. The sky stays as it is.
void DarkenScenery(const SceneObject& location) {
  constexpr Color tint{0.86f, 0.86f, 0.9f};
  for (const char* name : {"BackgroundNear", "Midground"}) {
    auto layer = location.child(name);
    if (layer) layer->getOrAdd<Tint>()->setColor(tint);
  }
}

// Returns true if the present opponent is a bot, and not another player's fighter.
bool IsAgainstBot(const BattleData& battle) {
  return battle.fight_idx >= 0 && battle.fight_idx < std::ssize(battle.Bots);
}
}  // namespace

void BattleMatch::Init(const Ptr<BattlePack>& pack) {
  Instance = this;
  spawner->Init(pack);
  _damagePool->Spawn(damageTextPrefab, _damageContainer).WithInitialSize(damageNumbers);
  _heroUpgradePool->Spawn(_healTextPrefab, _damageContainer).WithInitialSize(healNumbers);
  fightSlot->setActive(false);
  ListenTo(Player());
  ListenTo(Enemy());
  Player()->ShakeCameraAction.add(this, [this](const Text& trigger) { ScenaShake(trigger); });
}

// Shows a number whenever this fighter hits his opponent, loses health without being hit, or is healed.
void BattleMatch::ListenTo(const Fighter& fighter) {
  fighter->HitAction.add(this, [this, fighter](Ref<SceneObject> place, Ptr<HitStep> hit) {
    // If he loses health without being hit, for example by poison, the number flies as if his opponent had hit him.
    bool isOwnLoss = place == fighter->DamageSlot();
    const auto& attacker = isOwnLoss ? fighter->Target() : fighter;
    ShowHit(place, *hit, attacker->Direction());
  });
  fighter->ShowHealHint.set(this, [this, fighter](uint64_t healed) { ShowHeal(healed, *fighter); });
}

const BattleMatch::Fighter& BattleMatch::Player() const { return spawner->PlayerController(); }
const BattleMatch::Fighter& BattleMatch::Enemy() const { return spawner->EnemyController(); }
uint64_t BattleMatch::EnemyHitpoint() const { return Enemy()->CharacterData ? Enemy()->CharacterData->Hitpoint() : 0; }

// In spite of its name, creates the player's fighter. `handler` reports the progress of the download.
Task<> BattleMatch::GetPlayer(Ptr<BattleCharacterData> data, List<Ptr<ItemData>> equipment,
                              Ptr<AddressableHandler> handler) {
  co_await spawner->SpawnPlayer(data, equipment, handler);
}

// Creates the opponents of a battle: all its bots, or the one rival of an arena battle.
Task<> BattleMatch::InitEnemy(Ptr<BattleData> battle, List<Ptr<ItemData>> equipment, Ptr<AddressableHandler> handler) {
  if (IsAgainstBot(*battle)) {
    List<Task<>> spawns;
    for (const auto& bot : battle->Bots) spawns.push_back(spawner->SpawnBot(bot, handler));
    co_await all(std::move(spawns));
  } else if (battle->Enemy) {
    co_await spawner->SpawnEnemy(battle->Enemy, equipment, handler);
  }
}

// Brings the first opponent into the battle, and returns him.
BattleMatch::Fighter BattleMatch::GetEnemy(const BattleData& battle) {
  bool isAgainstRival = !IsAgainstBot(battle) && battle.Enemy;
  return isAgainstRival ? Enemy() : GetBot(battle);  // InitEnemy has already brought the rival into the battle
}

// Brings the present bot into the battle, and returns him.
BattleMatch::Fighter BattleMatch::GetBot(const BattleData& battle) {
  if (!IsAgainstBot(battle)) return nullptr;
  return spawner->GetBot(battle.Bots[battle.fight_idx]);
}

Ref<SceneObject> BattleMatch::SetLocation(const Template& location) {
  if (!location) return nullptr;
  backgroundContainer->setActive(true);
  auto scenery = location.instantiate(backgroundContainer);
  DarkenScenery(*scenery);
  return scenery;
}

Task<> BattleMatch::StartBattleTask() {
  co_await seconds(openingPause);
  co_await MeetCharactersTask();
  ShowFight();
}

// Lets both fighters walk towards each other.
Task<> BattleMatch::MeetCharactersTask() {
  bool hasBothFighters = Player()->HasCharacter() && Enemy()->HasCharacter();
  if (!hasBothFighters) co_return;

  DrawPlayerInFront();
  constexpr float gap = CharacterController::meetingDistance;
  co_await all(Player()->MoveTarget(gap), Enemy()->MoveTarget(gap));
}

void BattleMatch::ShowFight() {
  float middleOfScreen = Screen::current().view().centre().x;
  fightSlot->setWorldPosition({middleOfScreen, fightSlot->worldPosition().y});
  fightSlot->setActive(true);  // the banner hides itself when its animation has ended
  SoundManager::PlaySound(AppSounds::StartFight);
}

bool BattleMatch::HasBanner() const { return isShown(fightSlot); }

Task<> BattleMatch::UntilBannerGone() {
  while (HasBanner()) co_await nextFrame();
}

void BattleMatch::EndSteps() { DrawPlayerInFront(); }

void BattleMatch::DrawPlayerInFront() {
  Player()->SetFront();
  Enemy()->SetBack();
}

void BattleMatch::Dispose() {
  spawner->DisposeEnemy();
  object().destroy();
}

// Shows the damage of a hit as a number that jumps out of the fighter. `direction` is 1 if the number flies to the
// right, and -1 if it flies to the left.
void BattleMatch::ShowHit(const Ref<SceneObject>& target, const HitStep& hit, int direction) {
  uint64_t damage = hit.deltaDamage.Get();
  if (!target || damage == 0) return;

  auto number = _damagePool->Single();
  number->SetComplete([number] { number->Despawn(); });
  bool isStrong = hit.attackType == HitAttackType::crit || hit.attackType == HitAttackType::bonus;
  number->Init(target->worldPosition(), damage, /*isLeft=*/direction < 0, isStrong);
  HideEarlierNumber(_damageShown, *target, number);
}

// Shows how much health a fighter has got back. The number looks like that of an upgrade in the menu.
void BattleMatch::ShowHeal(uint64_t hitpoint, const CharacterController& fighter) {
  auto place = fighter.DamageSlot();
  if (!place) return;

  auto number = _heroUpgradePool->Single();
  number->Init(place->worldPosition(), hitpoint, [number] { number->Despawn(); });
  HideEarlierNumber(_healShown, *place, number);
}

// Called when `number` appears at `place`. Hides the earlier number there, because the numbers of quick hits
// would cover each other.
void BattleMatch::HideEarlierNumber(ShownNumbers& shown, const SceneObject& place, const Ref<FloatingNumber>& number) {
  // `number` comes from a pool, so it may have been shown at another place before. Forget that place.
  std::erase_if(shown, [&](const auto& entry) { return entry.second == number; });

  auto earlier = std::exchange(shown[&place], number);
  if (earlier) earlier->HideEarly();
}

// Shows or hides the effect of a booster on the player's fighter.
void BattleMatch::ShowBoosterEffect(BoosterType type, bool state) {
  if (!Player()->HasCharacter()) return;
  if (type == BoosterType::hunt_shield) {
    Player()->effectController->ShowShieldBuff(state);
    return;
  }

  const auto& slots = Player()->Character()->Slots();
  if (!slots) return;
  if (type == BoosterType::shield) show(slots->Get(CharacterSlotType::booster_shield), state);
  if (type == BoosterType::rage) show(slots->Get(CharacterSlotType::booster_rage), state);
}

// Hides the effects of the boosters that work for one turn.
void BattleMatch::HideBoosterEffect() {
  ShowBoosterEffect(BoosterType::shield, false);
  ShowBoosterEffect(BoosterType::rage, false);
}

void BattleMatch::ScenaShake(const Text& trigger) { shakeAnimator->setTrigger(trigger); }

// Counts the player's chains. Returns true for every second chain, after which the booster "clock" ends.
bool BattleMatch::GetHideClock() {
  _stepBoosterClock = (_stepBoosterClock + 1) % 2;
  return _stepBoosterClock == 0;
}

// Returns true if the rocket can be used against the present opponent.
bool BattleMatch::HasAirstrike() const {
  const auto& enemy = Enemy()->CharacterData;
  return enemy && AppSettings::Global()->airstrike_rivals_arr.has(enemy->index);
}

// Returns true if first aid should be offered, because the player's fighter has little health.
bool BattleMatch::CheckIndicatorAidKit(bool isUseBooster, const BattleCharacterData& hero) {
  bool isWeak = hero.Hitpoint() > 0 && hero.HitpointPercent() <= aidKitShare;
  return isUseBooster && isWeak;
}
