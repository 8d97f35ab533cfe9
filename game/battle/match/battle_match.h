// The ring: scenery, two fighters and the numbers that fly from them. It stages what the controller tells it, with the
// health that the server has given, and decides nothing.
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

  // Setting up, in this order.
  void Init(const Ptr<BattlePack>& pack);
  Task<> GetPlayer(Ptr<BattleCharacterData> data, List<Ptr<ItemData>> equipment, Ptr<AddressableHandler> handler);
  Task<> InitEnemy(Ptr<BattleData> battle, List<Ptr<ItemData>> equipment, Ptr<AddressableHandler> handler);
  Ref<SceneObject> SetLocation(const Template& location);
  Fighter GetEnemy(const BattleData& battle);              // the one to face first
  Fighter GetBot(const BattleData& battle);                // the one whose turn it is steps in
  Task<> StartBattleTask();
  Task<> MeetCharactersTask();
  bool HasBanner() const;                                  // the one at the bell
  Task<> UntilBannerGone();
  void Dispose();

  const Fighter& Player() const;
  const Fighter& Enemy() const;
  uint64_t EnemyHitpoint() const;
  const Ref<SceneObject>& GadgetContainer() const { return _gadgetContainer; }
  const Ref<SceneObject>& BackgroundBox() const { return backgroundContainer; }

  // Attacks.
  Task<> PlayerStep(Ptr<HitStep> step) { return Step(Player(), Enemy(), step); }
  Task<> EnemyStep(Ptr<HitStep> step) { return Step(Enemy(), Player(), step); }
  void EndSteps();
  // The fighter takes the gadget's clips; the hero only once he stands at ease.
  Task<> GadgetOvveridePlayer(Ptr<Gadget> gadget);
  void GadgetOvverideEnemy(const Ptr<Gadget>& gadget);

  // Health that changes without an attack, each time to the given number. The hammer and the healings run on by
  // themselves; whatever would hurt meanwhile waits for a healing.
  void HitHammerAsync(int delayHit, int count, uint64_t health);
  Task<> HitEnemy(uint64_t health);
  void HealPlayer(uint64_t health);
  void HealEnemy(uint64_t health);
  Task<> AnomalyHitPlayer(uint64_t health, AnomalyType type);
  Task<> BuffHitPlayer(uint64_t health, BossBuffType type);

  // Endings, and getting up again.
  Task<> BattleWin();
  Task<> BattleArenaLose();
  Task<> BattleLosePlayerAsync();
  Task<> BattleResurectPlayerAsync() { return Fall(Player()); }
  Task<> BattleResurectEnemyAsync() { return Fall(Enemy()); }
  Task<> Revive(Ptr<BattleArr> action);
  Task<> ReviveEnemy(Ptr<BattleArr> action);
  Task<> WinPlayerAsync(Ptr<BattleArr> action);            // the hero's rest between two opponents

  void ShowBoosterEffect(BoosterType type, bool state);
  void HideBoosterEffect();
  void ScenaShake(const Text& trigger);

  bool GetHideClock();                                     // true every second time
  bool HasAirstrike() const;                               // the rocket may be fired at this opponent
  static bool CheckIndicatorAidKit(bool isUseBooster, const BattleCharacterData& hero);

 private:
  using ShownNumbers = Map<const SceneObject*, Ref<FloatingNumber>>;       // by where they have come from

  void ListenTo(const Fighter& fighter);
  void ShowFight();
  void ShowHit(const Ref<SceneObject>& target, const HitStep& hit, int direction);
  void ShowHeal(uint64_t hitpoint, const CharacterController& fighter);
  static void TakePlace(ShownNumbers& shown, const SceneObject& place, const Ref<FloatingNumber>& number);

  Task<> Step(Fighter attacker, Fighter target, Ptr<HitStep> step);
  Task<> AttackFromTo(Fighter attacker, Fighter target, Ptr<HitStep> step);
  Task<> AttackGadget(Fighter attacker, Fighter target, Ptr<HitStep> step);
  Task<> Hammer(int delayHit, int count, uint64_t health);
  Task<> Heal(Fighter fighter, uint64_t health, Routine before);
  Task<> Healed();
  Task<> Sting(uint64_t health, double delay);
  Task<> BattleWinCoroutine(Fighter winner, Text sound);
  Task<> Fall(Fighter fighter);
  Task<> GetUp(Fighter fighter, std::optional<uint64_t> health);

  REQUIRED_FIELD(shakeAnimator, Ref<Animator>);
  REQUIRED_FIELD(backgroundContainer, Ref<SceneObject>);
  REQUIRED_FIELD(fightSlot, Ref<SceneObject>);             // the banner at the bell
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
