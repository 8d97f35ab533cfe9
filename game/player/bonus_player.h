// The hero's bonuses and what he is worth in a fight with all of them: what he wears, his gloves, banners and talents,
// his clan's rooms and the tower's gifts, each summed up and capped.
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

// The configuration files that the arithmetic reads. The local server brings its own.
struct BonusRules {
  Ptr<GlobalSettingData> global;
  Ptr<TalentsSettingData> talents;
  Ptr<GlovesSettingData> gloves;
  Ptr<BannersSettingData> banners;
  Ptr<ClanFortSettingData> forts;
  Ptr<PerksLimitSettingData> limits;

  static BonusRules Loaded();              // the client's
};

// What a slot of this level adds to the damage of the jewel in it.
uint64_t JewelrySlotDamage(const ItemData& jewel, int slotLevel, float percentByLevel);
// The slot level that a legendary jewel's bonus line still waits for; 0 when it counts.
int JewelryBonusLockLevel(const List<int>& levelsByLine, size_t line, int slotLevel);

// Makes both as strong as they are against each other.
void PrepareBattleBonuses(MainPack& hero, MainPack& rival);

// In this order: Init, at most one SetEnemyBonus, at most one change for the fight, then the readers. It raises no
// events.
class BonusPlayer {
 public:
  uint64_t EqupmentHealth = 0;             // from worn equipment with its slots
  uint64_t JewelryDamage = 0;              // from worn jewelry with its slots
  uint64_t BaseHealth = 0;
  uint64_t BaseDamage = 0;

  BonusPlayer();
  void Init(const MainPack& main, BonusRules rules = BonusRules::Loaded());

  double GetBonus(BonusesType type) const;                 // under its cap; 0 for one that has none
  void ForeachBonus(const std::function<void(BonusesType, double)>& callback) const;      // before their caps

  // The opponent's reductions lower this hero; his own stay as they are.
  void SetEnemyBonus(const BonusPlayer& enemyBonus);
  void BonusReduction(const BonusPlayer& enemy, BonusesType enemyType, BonusesType type);

  // Raised or weakened by so many per cent for the coming fight.
  void ArenaAddHD(int arena_add_hd_prcnt);
  void ArenaSubHD(int arena_sub_hd_prcnt);
  void ClearChangeHD() { _changeHealth = _changeDamage = 0; }

  uint64_t FullHealth() const { return _fullHealth; }
  uint64_t FullDamage() const { return _fullDamage; }
  uint64_t ChangeHealth() const { return _changeHealth ? _changeHealth : _fullHealth; }
  uint64_t ChangeDamage() const { return _changeDamage ? _changeDamage : _fullDamage; }

  uint64_t CalculateEqupmentHealth(const Profile& profile, const List<Ptr<ItemData>>& equipments,
                                   const TalentData& talents) const;
  static uint64_t CalculateJewelryDamage(const MainPack& main);

 private:
  void AddWornItems(const MainPack& main);
  void AddJewelry(const MainPack& main);
  void AddGloves(const MainPack& main);
  void AddClanRooms(const MainPack& main);
  void AddBanners(const MainPack& main);
  void AddTalents(const MainPack& main);
  void AddTower(const MainPack& main);
  void Change(double factor);

  uint64_t _fullHealth = 0, _fullDamage = 0;
  uint64_t _changeHealth = 0, _changeDamage = 0;           // 0: no change
  Map<BonusesType, double> _bonuses;
  BonusRules _rules;                                       // those of the last Init
};
