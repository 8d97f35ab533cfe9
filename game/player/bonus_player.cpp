#include "game/player/bonus_player.h"

#include <algorithm>
#include <cmath>

#include "game/config/app_settings.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/files/perks_limit_setting_data.h"
#include "game/config/files/talents_setting_data.h"
#include "game/core/enum_extensions.h"
#include "game/core/find.h"
#include "game/core/hero_slots.h"
#include "game/player/clan.h"
#include "game/player/jewelry_slot.h"
#include "game/player/main_pack.h"

namespace {
using Bonus = BonusesType;

struct EquipmentSlot {
  EquipmentType type;
  BonusesType healthBonus;
};
constexpr EquipmentSlot equipmentSlots[] = {{EquipmentType::helmet, Bonus::health_helmet},
                                            {EquipmentType::boots, Bonus::health_boots},
                                            {EquipmentType::armor, Bonus::health_armor}};

struct Reduction {
  BonusesType enemyBonus;
  BonusesType loweredBonus;
};
constexpr Reduction reductions[] = {{Bonus::pvp_opp_crit_chance_reduction, Bonus::crit_chance},
                                    {Bonus::pvp_opp_crit_damage_reduction, Bonus::crit_damage},
                                    {Bonus::pvp_opp_block_reduction, Bonus::block},
                                    {Bonus::pvp_opp_dodge_reduction, Bonus::dodge},
                                    {Bonus::pvp_opp_reflect_chance_reduction, Bonus::reflection},
                                    {Bonus::pvp_opp_vampiric_chance_reduction, Bonus::vampiric_hit}};

// Returns value * factor, rounded to a whole number. A negative result becomes 0, and a result that doesn't fit
// into uint64_t becomes UINT64_MAX.
uint64_t Scaled(uint64_t value, double factor) {
  constexpr double beyondLargest = 0x1p64;
  double scaled = std::round(factor * static_cast<double>(value));

  bool isPositive = scaled > 0;  // false for NaN, too
  if (!isPositive) return 0;
  if (scaled >= beyondLargest) return UINT64_MAX;
  return static_cast<uint64_t>(scaled);
}

// Returns the value plus `percent` per cent: 120 for 100 and 20.
uint64_t Raised(uint64_t value, double percent) { return Scaled(value, percent / 100 + 1); }

// Returns the value minus `percent` per cent: 80 for 100 and 20.
uint64_t Reduced(uint64_t value, double percent) {
  // `share` must stay a float, so that battles keep their results. As a float, 70 % of 5 is slightly less than 3.5
  // and becomes 3. As a double, it would become 4.
  float share = std::clamp(static_cast<float>(percent) / 100, 0.f, 1.f);
  uint64_t reduction = Scaled(value, share);
  return value - std::min(value, reduction);
}

// Returns whether a bonus of a legendary jewel is still locked, because the level of the jewel's slot is too low.
bool IsBonusLocked(const List<int>& neededLevels, size_t bonusIndex, int slotLevel) {
  return JewelryBonusLockLevel(neededLevels, bonusIndex, slotLevel) != 0;
}

// Returns the piece of equipment that the hero wears in a slot, or null.
Ptr<ItemData> WornPiece(const List<Ptr<ItemData>>& equipments, EquipmentType slot) {
  return FindFirst(equipments,
                   [slot](const ItemData& item) { return item.is_wearing && item.EquipmentType() == slot; });
}

// What a talent does at the level that the player has bought.
struct TalentEffect {
  int value = 0;
  Text chosenEquipment;  // the EquipmentType that the player has chosen for the talent; empty for most talents
};

// Returns the effect of the player's talent `id`. The value is 0 if the player doesn't have the talent, or if the
// configuration has switched it off.
TalentEffect EffectOf(const TalentsSettingData& config, const TalentData& talents, int id) {
  if (id < 1) return {};

  auto info = config.GetById(id);
  auto talent = FindFirst(talents.talentItems, &TalentItemData::id, id);
  if (!info || !info->IsReady() || !talent) return {};

  return {.value = StringExtensions::ToInt(info->GetValue(talent->level - 1)), .chosenEquipment = talent->type};
}
}  // namespace

BonusRules BonusRules::Loaded() {
  return {.global = AppSettings::Global(),
          .talents = AppSettings::Talents(),
          .gloves = AppSettings::Gloves(),
          .banners = AppSettings::Banners(),
          .forts = AppSettings::Forts(),
          .limits = AppSettings::PerksLimit()};
}

void PrepareBattleBonuses(MainPack& hero, MainPack& rival) {
  auto& heroBonuses = *hero.BonusPlayer;
  auto& rivalBonuses = *rival.BonusPlayer;
  heroBonuses.Init(hero);
  rivalBonuses.Init(rival);

  heroBonuses.SetEnemyBonus(rivalBonuses);
  rivalBonuses.SetEnemyBonus(heroBonuses);
}

BonusPlayer::BonusPlayer() {
  EnumExtensions::Foreach<BonusesType>([this](BonusesType type) { _bonuses[type] = 0; });
}

void BonusPlayer::Init(const MainPack& main, BonusRules rules) {
  _rules = std::move(rules);
  ClearChangeHD();  // removes the change of health and damage for the last battle
  SumBonuses(main);
  if (main.profile) CalculateHealthAndDamage(main);  // comes last, because the bonuses raise them
}

void BonusPlayer::SumBonuses(const MainPack& main) {
  for (auto& [type, value] : _bonuses) value = 0;
  _bonuses[Bonus::healing_between] = _rules.global->battle_health_recovery_nextopp;  // every hero has this bonus

  AddWornItems(main);
  AddJewelry(main);
  AddGloves(main);
  AddClanRooms(main);
  AddBanners(main);
  AddTalents(main);
  AddTower(main);
}

void BonusPlayer::CalculateHealthAndDamage(const MainPack& main) {
  _baseHealth = main.profile->health;
  _equipmentHealth = CalculateEqupmentHealth(*main.profile, main.equipment, main.TalentData);
  _fullHealth = Raised(_baseHealth + _equipmentHealth, GetBonus(Bonus::health));

  _baseDamage = main.profile->damage;
  _jewelryDamage = CalculateJewelryDamage(main);
  _fullDamage = Raised(_baseDamage + _jewelryDamage, GetBonus(Bonus::damage));
}

void BonusPlayer::AddWornItems(const MainPack& main) {
  auto add = [this](const Ptr<ItemData>& item) {
    if (!item) return;
    for (const auto& bonus : item->bonuses.vars) _bonuses[bonus.BonusesType()] += bonus.value;
  };
  for (const auto& slot : equipmentSlots) add(main.GetEquipEquipment(slot.type));
  for (auto figure : HeroSlots::gadgets) add(main.GetEquipGadget(figure));
}

// Adds the unlocked bonuses of the worn jewels. Only legendary jewels have bonuses.
void BonusPlayer::AddJewelry(const MainPack& main) {
  for (auto slot : HeroSlots::jewelry) {
    auto jewel = main.GetEquipJewelry(slot);
    if (!jewel || jewel->RarityType() != RarityType::legendary) continue;

    int slotLevel = main.profile ? main.profile->GetLevelUpgradeJewelry(slot) : 0;
    const auto& neededLevels = _rules.global->jewelry_bonuses_by_slot_level;
    const auto& jewelBonuses = jewel->bonuses.vars;
    for (size_t i = 0; i < jewelBonuses.size(); ++i) {
      if (IsBonusLocked(neededLevels, i, slotLevel)) continue;
      _bonuses[jewelBonuses[i].BonusesType()] += jewelBonuses[i].value;
    }
  }
}

// Adds the bonuses of all gloves that the player owns, not only of those that the hero wears.
void BonusPlayer::AddGloves(const MainPack& main) {
  for (const auto& info : _rules.gloves->items) {
    if (!info) continue;

    auto gloves = FindFirst(main.gloves, &GlovesData::id, info->id);
    bool isOwned = gloves && gloves->lvl >= 1;
    if (isOwned) info->ForEachBonuses(gloves->lvl, [this](BonusesType type, int value) { _bonuses[type] += value; });
  }
}

// Adds the bonuses of the clan's rooms. Each level of a room has its own bonus, so a room with level 3 gives the
// bonuses of levels 1, 2 and 3.
void BonusPlayer::AddClanRooms(const MainPack& main) {
  if (!main.clan) return;

  for (auto [type, builtLevel] : main.clan->Rooms()) {
    for (const auto& roomLevel : _rules.forts->GetListByType(type))
      if (roomLevel->Index <= builtLevel) _bonuses[roomLevel->Bonus] += roomLevel->AmountBonus;
  }
}

void BonusPlayer::AddBanners(const MainPack& main) {
  for (const auto& banner : main.banners) {
    auto info = _rules.banners->GetById(banner->id);
    bool isOwned = banner->lvl >= 1;
    if (info && isOwned) _bonuses[info->Bonus()] += info->GetBonusValue(banner->lvl);
  }
}

void BonusPlayer::AddTalents(const MainPack& main) {
  const auto& config = *_rules.talents;
  for (auto& [type, value] : _bonuses) {
    int talentId = config.GetIdTalenBonus(type);
    value += EffectOf(config, main.TalentData, talentId).value;
  }
}

// Adds the damage of the tower's amplifiers, and the perks that the player has found in the tower.
void BonusPlayer::AddTower(const MainPack& main) {
  if (main.tower_data) {
    for (const auto& amp : _rules.global->tower_amps_list) {
      float fraction = main.tower_data->GetDamagePercent(amp->TowerType());  // 0.05 for 5 %
      _bonuses[amp->BonusesType()] += fraction * 100;
    }
  }

  // This list comes with the answer of "/main". A perk that the player has found since then counts after the next
  // answer.
  for (const auto& perk : main.tower_perks) _bonuses[perk->BonusesType()] += perk->value;
}

// Returns the health from the worn helmet, armour and boots. Each piece has its own health. The player can also
// upgrade the hero's slot for the piece, which adds further health. Bonuses and talents raise the sum.
uint64_t BonusPlayer::CalculateEqupmentHealth(const Profile& profile, const List<Ptr<ItemData>>& equipments,
                                              const TalentData& talents) const {
  const auto& config = *_rules.talents;

  // One talent strengthens legendary equipment. Another strengthens one type of equipment, which the player has
  // chosen, such as helmets.
  auto legendaryTalent = EffectOf(config, talents, config.GetIdTalentLegendaryArmorSlot());
  auto choiceTalent = EffectOf(config, talents, config.GetIdTalentSelectArmorSlot());
  auto chosenType = enumOfNameOrNumber(choiceTalent.chosenEquipment, EquipmentType::none);

  uint64_t health = 0;
  for (const auto& slot : equipmentSlots) {
    auto piece = WornPiece(equipments, slot.type);
    if (!piece) continue;

    double percent = GetBonus(slot.healthBonus) + GetBonus(Bonus::health_equipment);
    if (piece->RarityType() == RarityType::legendary) percent += legendaryTalent.value;
    if (chosenType == slot.type) percent += choiceTalent.value;

    uint64_t healthFromSlotUpgrades = profile.GetHealthUpgradeEquipment(slot.type);
    health += Raised(piece->health + healthFromSlotUpgrades, percent);
  }
  return health;
}

uint64_t BonusPlayer::CalculateJewelryDamage(const MainPack& main) {
  uint64_t damage = 0;
  for (auto slot : HeroSlots::jewelry) {
    auto jewel = main.GetEquipJewelry(slot);
    if (jewel) damage += jewel->damage + main.profile->GetDamageUpgradeJewelry(slot);
  }
  return damage;
}

// Returns the sum of the hero's bonuses of this type, up to the limit in the configuration.
double BonusPlayer::GetBonus(BonusesType type) const {
  auto sum = _bonuses.find(type);
  if (sum == _bonuses.end() || !_rules.limits) return 0;

  double limit = _rules.limits->GetLimitByType(type);
  bool isSwitchedOff = limit == 0;
  if (isSwitchedOff) return 0;
  return std::min(sum->second, limit);
}

void BonusPlayer::ForeachBonus(const std::function<void(BonusesType, double)>& callback) const {
  auto bonuses = _bonuses;  // a copy, in case the callback changes the original
  for (auto [type, value] : bonuses) callback(type, value);
}

// Applies those bonuses of the opponent that weaken this hero.
void BonusPlayer::SetEnemyBonus(const BonusPlayer& enemyBonus) {
  _fullHealth = Reduced(_fullHealth, enemyBonus.GetBonus(Bonus::pvp_opp_health_reduction));
  _fullDamage = Reduced(_fullDamage, enemyBonus.GetBonus(Bonus::pvp_opp_damage_reduction));
  for (auto [enemyType, loweredType] : reductions) BonusReduction(enemyBonus, enemyType, loweredType);
}

void BonusPlayer::BonusReduction(const BonusPlayer& enemy, BonusesType enemyType, BonusesType type) {
  double reduction = enemy.GetBonus(enemyType);
  double bonus = GetBonus(type);
  if (reduction > 0 && bonus > 0) _bonuses[type] = std::max(bonus - reduction, 0.0);
}

// These functions change the hero's health and damage ("HD") for one battle in the arena, by some per cent.
void BonusPlayer::ArenaAddHD(int arena_add_hd_prcnt) { SetBattleStrength(arena_add_hd_prcnt / 100.0 + 1); }
void BonusPlayer::ArenaSubHD(int arena_sub_hd_prcnt) { SetBattleStrength(1 - arena_sub_hd_prcnt / 100.0); }

// Sets the hero's health and damage for the next battle: his full health and damage times `factor`.
void BonusPlayer::SetBattleStrength(double factor) {
  _changeHealth = Scaled(_fullHealth, factor);
  _changeDamage = Scaled(_fullDamage, factor);
}
