#include "game/player/bonus_player.h"

#include <algorithm>
#include <cmath>

#include "game/config/app_settings.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/files/perks_limit_setting_data.h"
#include "game/config/files/talents_setting_data.h"
#include "game/core/find.h"
#include "game/core/hero_slots.h"
#include "game/player/clan.h"
#include "game/player/main_pack.h"

namespace {
using B = BonusesType;

struct EquipmentSlot {
  EquipmentType type;
  BonusesType healthBonus;
};
constexpr EquipmentSlot equipmentSlots[] = {{EquipmentType::helmet, B::health_helmet},
                                            {EquipmentType::boots, B::health_boots},
                                            {EquipmentType::armor, B::health_armor}};

// An opponent's bonus, and the own one that it lowers.
constexpr std::pair<BonusesType, BonusesType> reductions[] = {{B::pvp_opp_crit_chance_reduction, B::crit_chance},
                                                              {B::pvp_opp_crit_damage_reduction, B::crit_damage},
                                                              {B::pvp_opp_block_reduction, B::block},
                                                              {B::pvp_opp_dodge_reduction, B::dodge},
                                                              {B::pvp_opp_reflect_chance_reduction, B::reflection},
                                                              {B::pvp_opp_vampiric_chance_reduction, B::vampiric_hit}};

// Halves go up; nothing falls below 0.
uint64_t Scaled(uint64_t value, double factor) {
  constexpr double beyondLargest = 0x1p64;
  double scaled = std::round(factor * static_cast<double>(value));
  if (!(scaled > 0)) return 0;
  return scaled < beyondLargest ? static_cast<uint64_t>(scaled) : UINT64_MAX;
}

uint64_t Raised(uint64_t value, double percent) { return Scaled(value, percent / 100 + 1); }

uint64_t Reduced(uint64_t value, double percent) {
  float share = std::clamp(static_cast<float>(percent) / 100, 0.f, 1.f);
  return value - std::min(value, Scaled(value, share));
}

// A talent as far as the player has it; worth 0 when he hasn't, or when it is switched off.
struct LearnedTalent {
  int value = 0;
  Text choice;
};
LearnedTalent Learned(const TalentsSettingData& config, const TalentData& talents, int id) {
  auto info = config.GetById(id);
  auto own = FindFirst(talents.talentItems, &TalentItemData::id, id);
  if (id < 1 || !info || !info->IsReady() || !own) return {};
  return {StringExtensions::ToInt(info->GetValue(own->level - 1)), own->type};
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

uint64_t JewelrySlotDamage(const ItemData& jewel, int slotLevel, float percentByLevel) {
  return (Decimal(jewel.damage) * Decimal(percentByLevel) * slotLevel * Decimal(0.01)).rounded(0).whole();
}

// The lines open in their order: behind the first one that waits, all wait that name a level.
int JewelryBonusLockLevel(const List<int>& levelsByLine, size_t line, int slotLevel) {
  if (line >= levelsByLine.size()) return 0;
  auto upToLine = levelsByLine.begin() + static_cast<ptrdiff_t>(line) + 1;
  bool waits = std::any_of(levelsByLine.begin(), upToLine, [slotLevel](int level) { return level > slotLevel; });
  return waits ? std::max(levelsByLine[line], 0) : 0;
}

void PrepareBattleBonuses(MainPack& hero, MainPack& rival) {
  auto &mine = *hero.BonusPlayer, &his = *rival.BonusPlayer;
  mine.Init(hero);
  his.Init(rival);
  mine.SetEnemyBonus(his);
  his.SetEnemyBonus(mine);
}

BonusPlayer::BonusPlayer() {
  EnumExtensions::Foreach<BonusesType>([this](BonusesType type) { _bonuses[type] = 0; });
}

void BonusPlayer::Init(const MainPack& main, BonusRules rules) {
  _rules = std::move(rules);
  ClearChangeHD();
  for (auto& [type, value] : _bonuses) value = 0;
  _bonuses[B::healing_between] = _rules.global->battle_health_recovery_nextopp;
  AddWornItems(main);
  AddJewelry(main);
  AddGloves(main);
  AddClanRooms(main);
  AddBanners(main);
  AddTalents(main);
  AddTower(main);
  if (!main.profile) return;

  BaseHealth = main.profile->health;
  EqupmentHealth = CalculateEqupmentHealth(*main.profile, main.equipment, main.TalentData);
  _fullHealth = Raised(BaseHealth + EqupmentHealth, GetBonus(B::health));
  BaseDamage = main.profile->damage;
  JewelryDamage = CalculateJewelryDamage(main);
  _fullDamage = Raised(BaseDamage + JewelryDamage, GetBonus(B::damage));
}

void BonusPlayer::AddWornItems(const MainPack& main) {
  auto add = [this](const Ptr<ItemData>& item) {
    if (!item) return;
    for (const auto& bonus : item->bonuses.vars) _bonuses[bonus.BonusesType()] += bonus.value;
  };
  for (const auto& slot : equipmentSlots) add(main.GetEquipEquipment(slot.type));
  for (auto figure : HeroSlots::gadgets) add(main.GetEquipGadget(figure));
}

void BonusPlayer::AddJewelry(const MainPack& main) {
  for (auto slot : HeroSlots::jewelry) {
    auto jewel = main.GetEquipJewelry(slot);
    if (!jewel || jewel->RarityType() != RarityType::legendary) continue;
    int slotLevel = main.profile ? main.profile->GetLevelUpgradeJewelry(slot) : 0;
    const auto& lines = jewel->bonuses.vars;
    for (size_t line = 0; line < lines.size(); ++line)
      if (!JewelryBonusLockLevel(_rules.global->jewelry_bonuses_by_slot_level, line, slotLevel))
        _bonuses[lines[line].BonusesType()] += lines[line].value;
  }
}

// Every pair that he owns, worn or not.
void BonusPlayer::AddGloves(const MainPack& main) {
  for (const auto& info : _rules.gloves->items) {
    auto pair = info ? FindFirst(main.gloves, &GlovesData::id, info->id) : nullptr;
    if (pair && pair->lvl >= 1)
      info->ForEachBonuses(pair->lvl, [this](BonusesType type, int value) { _bonuses[type] += value; });
  }
}

// All levels of a room up to the one that is built.
void BonusPlayer::AddClanRooms(const MainPack& main) {
  if (!main.clan) return;
  for (auto [building, level] : main.clan->Rooms())
    for (const auto& room : _rules.forts->GetListByType(building))
      if (room->Index <= level) _bonuses[room->Bonus] += room->AmountBonus;
}

void BonusPlayer::AddBanners(const MainPack& main) {
  for (const auto& banner : main.banners) {
    auto info = _rules.banners->GetById(banner->id);
    if (info && banner->lvl >= 1) _bonuses[info->Bonus()] += info->GetBonusValue(banner->lvl);
  }
}

void BonusPlayer::AddTalents(const MainPack& main) {
  const auto& config = *_rules.talents;
  for (auto& [type, value] : _bonuses) value += Learned(config, main.TalentData, config.GetIdTalenBonus(type)).value;
}

void BonusPlayer::AddTower(const MainPack& main) {
  if (main.tower_data)
    for (const auto& amp : _rules.global->tower_amps_list)
      _bonuses[amp->BonusesType()] += main.tower_data->GetDamagePercent(amp->TowerType()) * 100.f;
  for (const auto& perk : main.tower_perks) _bonuses[perk->BonusesType()] += perk->value;
}

uint64_t BonusPlayer::CalculateEqupmentHealth(const Profile& profile, const List<Ptr<ItemData>>& equipments,
                                              const TalentData& talents) const {
  const auto& config = _rules.talents ? *_rules.talents : *AppSettings::Talents();
  auto forLegendary = Learned(config, talents, config.GetIdTalentLegendaryArmorSlot());
  auto forChosen = Learned(config, talents, config.GetIdTalentSelectArmorSlot());
  uint64_t health = 0;
  for (const auto& slot : equipmentSlots) {
    auto piece = FindFirst(equipments,
                           [&](const ItemData& item) { return item.is_wearing && item.EquipmentType() == slot.type; });
    if (!piece) continue;
    double percent = GetBonus(slot.healthBonus) + GetBonus(B::health_equipment);
    if (piece->RarityType() == RarityType::legendary) percent += forLegendary.value;
    if (enumOfNameOrNumber(forChosen.choice, EquipmentType::none) == slot.type) percent += forChosen.value;
    health += Raised(profile.GetHealthUpgradeEquipment(slot.type) + piece->health, percent);
  }
  return health;
}

uint64_t BonusPlayer::CalculateJewelryDamage(const MainPack& main) {
  uint64_t damage = 0;
  for (auto slot : HeroSlots::jewelry)
    if (auto jewel = main.GetEquipJewelry(slot)) damage += jewel->damage + main.profile->GetDamageUpgradeJewelry(slot);
  return damage;
}

double BonusPlayer::GetBonus(BonusesType type) const {
  auto raw = _bonuses.find(type);
  if (raw == _bonuses.end() || !_rules.limits) return 0;
  double limit = _rules.limits->GetLimitByType(type);
  return limit == 0 ? 0 : std::min(raw->second, limit);
}

void BonusPlayer::ForeachBonus(const std::function<void(BonusesType, double)>& callback) const {
  for (auto [type, value] : Map<BonusesType, double>(_bonuses)) callback(type, value);
}

void BonusPlayer::SetEnemyBonus(const BonusPlayer& enemyBonus) {
  _fullHealth = Reduced(_fullHealth, enemyBonus.GetBonus(B::pvp_opp_health_reduction));
  _fullDamage = Reduced(_fullDamage, enemyBonus.GetBonus(B::pvp_opp_damage_reduction));
  for (auto [enemyType, type] : reductions) BonusReduction(enemyBonus, enemyType, type);
}

void BonusPlayer::BonusReduction(const BonusPlayer& enemy, BonusesType enemyType, BonusesType type) {
  double reduction = enemy.GetBonus(enemyType), own = GetBonus(type);
  if (reduction > 0 && own > 0) _bonuses[type] = std::max(own - reduction, 0.0);
}

void BonusPlayer::ArenaAddHD(int arena_add_hd_prcnt) { Change(arena_add_hd_prcnt / 100.0 + 1); }
void BonusPlayer::ArenaSubHD(int arena_sub_hd_prcnt) { Change(1 - arena_sub_hd_prcnt / 100.0); }

void BonusPlayer::Change(double factor) {
  _changeHealth = Scaled(_fullHealth, factor);
  _changeDamage = Scaled(_fullDamage, factor);
}
