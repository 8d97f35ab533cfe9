// Shows the scenery, the two fighters, and the numbers of their hits. A BattleController calls it in this order:
//
//   match->Init(pack);
//   co_await match->GetPlayer(player, equipment, handler);
//   co_await match->InitEnemy(battle, equipment, handler);
//   match->SetLocation(location);
//   match->GetEnemy(*battle);                      // the first opponent enters
//   co_await match->StartBattleTask();             // the fighters meet
//
//   co_await match->PlayerStep(action->hitStep);   // in each turn, for each action that the server has sent
//   match->EndSteps();                             // at the end of the turn
//
//   match->GetBot(*battle);                        // the next opponent enters
//   co_await match->MeetCharactersTask();
//
//   co_await match->BattleWin();
//   match->Dispose();
#pragma once
#include "game/battle/effects/damage_text_anim.h"
#include "game/core/content/addressable_handler.h"
#include "game/core/item_data.h"
#include "game/ui/anims/hero_upgrade_text_anim.h"

class Animator;
class BattleSpawner;
class CharacterController;
class Gadget;
struct BattleArr;
struct BattleCharacterData;
struct BattleData;
struct BattlePack;
struct HitStep;

class BattleMatch : public Component {
 public:
  using Fighter = Ref<CharacterController>;
  COMPONENT(BattleMatch, Component);

  static inline Ref<BattleMatch> Instance;

  // ---- Setting up

  void Init(const Ptr<BattlePack>& pack);
  Task<> GetPlayer(Ptr<BattleCharacterData> data, List<Ptr<ItemData>> equipment, Ptr<AddressableHandler> handler);
  Task<> InitEnemy(Ptr<BattleData> battle, List<Ptr<ItemData>> equipment, Ptr<AddressableHandler> handler);
  Ref<SceneObject> SetLocation(const Template& location);
  Fighter GetEnemy(const BattleData& battle);  // brings the first opponent into the battle, and returns him
  Task<> StartBattleTask();                    // the fighters meet, and the banner "Fight" appears

  // ---- The course of the battle

  Fighter GetBot(const BattleData& battle);  // brings the present bot into the battle, or returns null
  Task<> MeetCharactersTask();
  bool HasBanner() const;                    // the banner "Fight" is shown
  Task<> UntilBannerGone();
  void Dispose();

  const Fighter& Player() const;
  const Fighter& Enemy() const;
  uint64_t EnemyHitpoint() const;
  const Ref<SceneObject>& GadgetContainer() const { return _gadgetContainer; }
  const Ref<SceneObject>& BackgroundBox() const { return backgroundContainer; }

  // ---- Attacks

  Task<> PlayerStep(Ptr<HitStep> step) { return Step(Player(), Enemy(), step); }
  Task<> EnemyStep(Ptr<HitStep> step) { return Step(Enemy(), Player(), step); }
  void EndSteps();  // call this at the end of a turn: draws the player's fighter in front of the opponent again
  // Replace a fighter's attack clips by those of a gadget. GadgetOvveridePlayer first waits until the fighter
  // stands still.
  Task<> GadgetOvveridePlayer(Ptr<Gadget> gadget);
  void GadgetOvverideEnemy(const Ptr<Gadget>& gadget);

  // ---- Changes of health without an attack

  // `health` is the fighter's health after the change. The functions that return a Task wait for the animation, and
  // the others only start it. If a fighter is being healed, new damage waits until the healing has ended.
  void HitHammerAsync(int delayHit, int count, uint64_t health);  // `delayHit` is the pause after each hit, in ms
  Task<> HitEnemy(uint64_t health);
  void HealPlayer(uint64_t health);
  void HealEnemy(uint64_t health);
  Task<> AnomalyHitPlayer(uint64_t health, AnomalyType type);
  Task<> BuffHitPlayer(uint64_t health, BossBuffType type);

  // ---- The end of the battle

  Task<> BattleWin();              // the player's fighter strikes a pose, because he has won
  Task<> BattleArenaLose();        // the rival's fighter strikes a pose, because he has won
  Task<> BattleLosePlayerAsync();  // the player's fighter falls down. If the player pays for it, call Revive

  // ---- Between two fights

  Task<> WinPlayerAsync(Ptr<BattleArr> action);  // the player's fighter rests before the next opponent comes

  // A fighter falls down, but an artifact or a buff lets him get up again. Call Revive or ReviveEnemy afterwards.
  Task<> BattleResurectPlayerAsync() { return PlayKnockout(Player()); }
  Task<> BattleResurectEnemyAsync() { return PlayKnockout(Enemy()); }
  Task<> Revive(Ptr<BattleArr> action);
  Task<> ReviveEnemy(Ptr<BattleArr> action);

  // ---- Other things that are shown

  void ShowBoosterEffect(BoosterType type, bool state);
  void HideBoosterEffect();
  void ScenaShake(const Text& trigger);

  // Call this after each chain of the player in a battle against another player, to find out when the booster
  // "clock" ends. It lasts for two chains, so every second call returns true.
  bool GetHideClock();
  bool HasAirstrike() const;  // the rocket can be used against the present opponent
  // Returns true if first aid should be offered, because the player's fighter has little health.
  // `isUseBooster` says whether the player may use a booster now.
  static bool CheckIndicatorAidKit(bool isUseBooster, const BattleCharacterData& hero);

 private:
  using ShownNumbers = Map<const SceneObject*, Ref<FloatingNumber>>;  // for each place, its latest number

  void ListenTo(const Fighter& fighter);
  void ShowFight();
  void DrawPlayerInFront();
  // `target` is the part of a fighter from which the number jumps.
  void ShowHit(const Ref<SceneObject>& target, const HitStep& hit, int direction);
  void ShowHeal(uint64_t hitpoint, const CharacterController& fighter);
  static void HideEarlierNumber(ShownNumbers& shown, const SceneObject& place, const Ref<FloatingNumber>& number);

  Task<> Step(Fighter attacker, Fighter target, Ptr<HitStep> step);
  Task<> AttackFromTo(Fighter attacker, Fighter target, Ptr<HitStep> step);
  Task<> AttackGadget(Fighter attacker, Fighter target, Ptr<HitStep> step);
  static Task<> TakeGadgetOut(Fighter attacker, Ptr<Gadget> gadget);
  static Task<> PutGadgetAway(Fighter attacker, Ptr<HitStep> step);
  Task<> Hammer(int delayHit, int count, uint64_t health);
  Task<> Heal(Fighter fighter, uint64_t health, Routine earlierHealing);
  Task<> UntilHealed();
  Task<> HurtPlayer(uint64_t health, double delay);
  Task<> BattleWinCoroutine(Fighter winner, Text sound);
  Task<> PlayKnockout(Fighter fighter);
  Task<> GetUp(Fighter fighter, std::optional<uint64_t> health);

  REQUIRED_FIELD(shakeAnimator, Ref<Animator>);
  REQUIRED_FIELD(backgroundContainer, Ref<SceneObject>);
  REQUIRED_FIELD(fightSlot, Ref<SceneObject>);  // the banner "Fight"
  REQUIRED_FIELD(spawner, Ref<BattleSpawner>);
  FIELD(damageTextPrefab, Template);
  FIELD(_healTextPrefab, Template);
  REQUIRED_FIELD(_damageContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_gadgetContainer, Ref<SceneObject>);

  Keep<DamageText_Anim::Pool> _damagePool = makeObject<DamageText_Anim::Pool>();
  Keep<HeroUpgradeText_Anim::Pool> _heroUpgradePool = makeObject<HeroUpgradeText_Anim::Pool>();
  ShownNumbers _damageShown, _healShown;
  Routine _playerHealing, _enemyHealing;
  int _stepBoosterClock = 0;
};
