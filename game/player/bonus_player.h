// Computes how strong a hero is: the sum of all bonuses, and the health and damage that follow from them. Call
// the functions in this order:
//
//   BonusPlayer bonuses;
//   bonuses.Init(main);                          // adds up everything that `main` contains
//   bonuses.SetEnemyBonus(rivalBonuses);         // only for a battle against another player; at most once
//   bonuses.ArenaAddHD(10);                      // only if the player has bought more strength for this battle
//   uint64_t health = bonuses.ChangeHealth();
//
// Each MainPack has its own BonusPlayer. It is empty until you call main.BonusPlayer->Init(main).
#pragma once
#include <functional>

#include "engine/core/base.h"
#include "game/core/enums.h"

struct BannersSettingData;
struct ClanFortSettingData;
struct GlobalSettingData;
struct GlovesSettingData;
struct ItemData;
struct MainPack;
struct PerksLimitSettingData;
struct Profile;
struct TalentData;
struct TalentsSettingData;

// The configuration files that BonusPlayer reads. The client and the server each pass their own.
struct BonusRules {
  Ptr<GlobalSettingData> global;
  Ptr<TalentsSettingData> talents;
  Ptr<GlovesSettingData> gloves;
  Ptr<BannersSettingData> banners;
  Ptr<ClanFortSettingData> forts;
  Ptr<PerksLimitSettingData> limits;

  // Returns the rules of the configuration that the client has loaded.
  static BonusRules Loaded();
};

class BonusPlayer {
 public:
  BonusPlayer();
  void Init(const MainPack& main, BonusRules rules = BonusRules::Loaded());

  // Applies those bonuses of the opponent that weaken this hero, for example "20 % less health".
  void SetEnemyBonus(const BonusPlayer& enemyBonus);

  // These functions raise or lower the hero's health and damage ("HD") for the next battle by some per cent. A
  // second call replaces the first.
  void ArenaAddHD(int arena_add_hd_prcnt);
  void ArenaSubHD(int arena_sub_hd_prcnt);
  void ClearChangeHD() { _changeHealth = _changeDamage = 0; }  // takes this change back

  // These functions return the hero's health and damage with all bonuses.
  uint64_t FullHealth() const { return _fullHealth; }
  uint64_t FullDamage() const { return _fullDamage; }
  // These functions return the hero's health and damage for the next battle. In spite of their names, they change
  // nothing. The results are those of FullHealth() and FullDamage(), unless ArenaAddHD() or ArenaSubHD() has
  // changed them.
  uint64_t ChangeHealth() const { return _changeHealth ? _changeHealth : _fullHealth; }
  uint64_t ChangeDamage() const { return _changeDamage ? _changeDamage : _fullDamage; }

  // Returns the hero's bonus of this type, but at most its limit in the file "perks_limit". A bonus without a
  // limit in this file is switched off, so the result is 0.
  double GetBonus(BonusesType type) const;
  // Calls `callback` for each bonus type. `sum` is the sum of all bonuses of this type. Unlike GetBonus, this
  // ignores the limits.
  void ForeachBonus(const std::function<void(BonusesType type, double sum)>& callback) const;

  // These functions return the parts of the full health and damage. The full health is BaseHealth() plus
  // EqupmentHealth(), raised by the bonus `health`. The full damage is BaseDamage() plus JewelryDamage(), raised by
  // the bonus `damage`.
  uint64_t BaseHealth() const { return _baseHealth; }
  uint64_t EqupmentHealth() const { return _equipmentHealth; }  // from worn equipment and its slots
  uint64_t BaseDamage() const { return _baseDamage; }
  uint64_t JewelryDamage() const { return _jewelryDamage; }     // from worn jewelry and its slots

 private:
  // --- Steps of Init() ---
  void SumBonuses(const MainPack& main);
  void CalculateHealthAndDamage(const MainPack& main);
  uint64_t CalculateEqupmentHealth(const Profile& profile, const List<Ptr<ItemData>>& equipments,
                                   const TalentData& talents) const;
  static uint64_t CalculateJewelryDamage(const MainPack& main);

  // Each of these functions adds the bonuses from one source to _bonuses.
  void AddWornItems(const MainPack& main);
  void AddJewelry(const MainPack& main);
  void AddGloves(const MainPack& main);
  void AddClanRooms(const MainPack& main);
  void AddBanners(const MainPack& main);
  void AddTalents(const MainPack& main);
  void AddTower(const MainPack& main);

  // Lowers this hero's bonus `type` by the opponent's bonus `enemyType`. Example: 20 % dodge becomes 15 % if the
  // opponent lowers dodge by 5 %.
  void BonusReduction(const BonusPlayer& enemy, BonusesType enemyType, BonusesType type);
  void SetBattleStrength(double factor);

  uint64_t _baseHealth = 0, _equipmentHealth = 0;
  uint64_t _baseDamage = 0, _jewelryDamage = 0;
  uint64_t _fullHealth = 0;
  uint64_t _fullDamage = 0;
  uint64_t _changeHealth = 0;         // 0 if there is no change for the next battle
  uint64_t _changeDamage = 0;
  Map<BonusesType, double> _bonuses;  // the sum for each type, without limits
  BonusRules _rules;                  // from the last Init
};

// Computes the bonuses of two players who fight against each other, and lets each weaken the other.
void PrepareBattleBonuses(MainPack& hero, MainPack& rival);
