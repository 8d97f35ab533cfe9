// Computes how strong a hero is: the sum of all bonuses, and the health and damage that follow from them.
//
//   BonusPlayer bonuses;
//   bonuses.Init(main);                          // adds up everything that `main` contains
//   bonuses.SetEnemyBonus(rivalBonuses);         // only for a battle against another player; at most once
//   bonuses.ArenaAddHD(10);                      // only if the player has bought more strength for this battle
//   uint64_t health = bonuses.ChangeHealth();
//
// MainPack has a BonusPlayer of its own, which has to be prepared in the same way.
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

// The configuration files that BonusPlayer needs. The local server uses files of its own.
struct BonusRules {
  Ptr<GlobalSettingData> global;
  Ptr<TalentsSettingData> talents;
  Ptr<GlovesSettingData> gloves;
  Ptr<BannersSettingData> banners;
  Ptr<ClanFortSettingData> forts;
  Ptr<PerksLimitSettingData> limits;

  // Returns the files that the client has loaded.
  static BonusRules Loaded();
};

class BonusPlayer {
 public:
  BonusPlayer();
  void Init(const MainPack& main, BonusRules rules = BonusRules::Loaded());

  // Applies the bonuses by which another player weakens this hero.
  void SetEnemyBonus(const BonusPlayer& enemyBonus);
  // Lowers the bonus `type` of this hero by the bonus `enemyType` of the other one.
  void BonusReduction(const BonusPlayer& enemy, BonusesType enemyType, BonusesType type);

  // Raise or lower health and damage for the next battle, by per cent. A second call replaces the first.
  void ArenaAddHD(int arena_add_hd_prcnt);
  void ArenaSubHD(int arena_sub_hd_prcnt);
  void ClearChangeHD() { _changeHealth = _changeDamage = 0; }

  // The hero's health and damage with all bonuses.
  uint64_t FullHealth() const { return _fullHealth; }
  uint64_t FullDamage() const { return _fullDamage; }
  // The same with the change for the next battle, if there is one.
  uint64_t ChangeHealth() const { return _changeHealth ? _changeHealth : _fullHealth; }
  uint64_t ChangeDamage() const { return _changeDamage ? _changeDamage : _fullDamage; }

  // Returns a bonus, but not more than its limit. Returns 0 for a type that has no limit.
  double GetBonus(BonusesType type) const;
  // Calls `callback` for each type, with the whole sum. That may be above the limit.
  void ForeachBonus(const std::function<void(BonusesType, double)>& callback) const;

  // The parts of FullHealth and FullDamage, before GetBonus(health) and GetBonus(damage) are applied.
  uint64_t BaseHealth = 0;
  uint64_t BaseDamage = 0;
  uint64_t EqupmentHealth = 0;  // from worn equipment and its slots
  uint64_t JewelryDamage = 0;   // from worn jewelry and its slots

  uint64_t CalculateEqupmentHealth(const Profile& profile, const List<Ptr<ItemData>>& equipments,
                                   const TalentData& talents) const;
  static uint64_t CalculateJewelryDamage(const MainPack& main);

 private:
  // The sources of bonuses.
  void AddWornItems(const MainPack& main);
  void AddJewelry(const MainPack& main);
  void AddGloves(const MainPack& main);
  void AddClanRooms(const MainPack& main);
  void AddBanners(const MainPack& main);
  void AddTalents(const MainPack& main);
  void AddTower(const MainPack& main);

  void Change(double factor);

  uint64_t _fullHealth = 0;
  uint64_t _fullDamage = 0;
  uint64_t _changeHealth = 0;         // 0 if there is no change for the next battle
  uint64_t _changeDamage = 0;
  Map<BonusesType, double> _bonuses;  // the sum for each type, without limits
  BonusRules _rules;                  // from the last Init
};

// Prepares the BonusPlayers of two players who fight against each other.
void PrepareBattleBonuses(MainPack& hero, MainPack& rival);

// Returns the damage that a jewelry slot adds to the jewel in it.
uint64_t JewelrySlotDamage(const ItemData& jewel, int slotLevel, float percentByLevel);

// A legendary jewel has several bonuses. Some count only when the slot has reached a level. Returns the level that
// the bonus with the index `line` still needs, or 0 if the bonus counts already.
int JewelryBonusLockLevel(const List<int>& levelsByLine, size_t line, int slotLevel);
