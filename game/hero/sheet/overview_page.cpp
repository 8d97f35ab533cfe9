#include "game/hero/sheet/overview_page.h"

#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/player_spawner.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/files/talents_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/big_digit_format.h"
#include "game/core/find.h"
#include "game/hero/items/item_display.h"
#include "game/hero/items/item_rows.h"
#include "game/hero/sheet/hero_page.h"
#include "game/player/bonus_player.h"
#include "game/player/main_server_data.h"
#include "game/ui/widgets/row_container.h"

DESCRIBE_COMPONENT(OverviewPage);

namespace {
// Returns one number of a hero, for example his health.
using AmountGetter = std::function<uint64_t(const BonusPlayer&)>;

Ref<OverviewRowInfo> AddRow(RowContainer& rows, const Sprite& icon, const Text& name) {
  auto row = rows.Create<OverviewRowInfo>();
  row->object().name = name;
  row->SetIcon(icon);
  row->SetText(LocalizeKey::GetBonusName(name));
  row->SetReview(PerkReview(name));
  return row;
}

// Shows one value of the hero `shown`, such as his health. If `own` isn't null, also shows the value of the
// player's own hero, and how much more or less that is.
void ShowAmount(OverviewRowInfo& row, const AmountGetter& getAmount, const BonusPlayer& shown, const BonusPlayer* own) {
  uint64_t shownAmount = getAmount(shown);
  uint64_t ownAmount = own ? getAmount(*own) : shownAmount;
  Decimal difference = Decimal(ownAmount) - Decimal(shownAmount);
  row.SetValue(shownAmount);
  row.SetComapreValue(difference);
  row.ShowCompare(difference != 0);
  row.SetOwn(own ? BigDigitFormat::Get(ownAmount) : "", difference);
}

// Shows a perk of the hero `shown` in percent. If `own` isn't null, also shows how strong the same perk of the
// player's own hero is, and the difference.
void ShowPerk(OverviewRowInfo& row, BonusesType type, const BonusPlayer& shown, const BonusPlayer* own) {
  double percent = shown.GetBonus(type);
  double ownPercent = own ? own->GetBonus(type) : percent;
  int difference = static_cast<int>(ownPercent - percent);
  row.SetPercent(static_cast<int>(percent));
  row.SetComaprePercent(difference);
  row.ShowCompare(difference != 0);
  row.SetOwn(own ? fmt::format("{}%", static_cast<int>(ownPercent)) : "", difference);
}

// Returns a text that explains a total in three lines: "306 from Home", "+ 90 from gear" and "+ 5% from perks".
Text SumText(uint64_t fromHome, uint64_t fromGear, double percent) {
  Text sum = JsonLocalization::Localize("HeroPage.total_source",
                                        {BigDigitFormat::Get(fromHome), BigDigitFormat::Get(fromGear)});
  int shownPercent = static_cast<int>(percent);
  if (shownPercent <= 0) return sum;
  return sum + "\n" + JsonLocalization::Localize("HeroPage.total_perks", {shownPercent});
}
}  // namespace

OverviewPage::OverviewPage() {
  using enum BonusesType;
  // clang-format off
  _bonusType = {
      damage, health, dodge, block, reflection, crit_chance, crit_damage, add_attack, vampiric_hit, megaline_damage, healing_between,
      overkill_coins, bonushit_coins, fight_coins, win_coins, block_reduce, reflection_power, vampiric_heal, line_damage_fire,
      line_damage_ice, line_damage_poison, line_damage_electro, line_damage_beast, gadget_add_attack, gadget_damage_all, boss_damage,
      boss_reduction, health_equipment, health_helmet, health_armor, health_boots, gadget_damage_fire, gadget_damage_ice,
      gadget_damage_poison, gadget_damage_electro, gadget_damage_beast, base_coins, main_base_coins, time_coins, damage_alien,
      damage_bandit, damage_miner, damage_security, damage_engineer, boss_resistance_reduction, boss_crit_chance, boss_bonus_hit,
      pvp_opp_vampiric_chance_reduction, pvp_opp_reflect_chance_reduction, pvp_opp_health_reduction, pvp_opp_damage_reduction,
      pvp_opp_crit_chance_reduction, pvp_opp_crit_damage_reduction, pvp_opp_block_reduction, pvp_opp_dodge_reduction, pvp_damage};
  // clang-format on
}

// Lists the values and perks of this hero. Another player's hero is compared with the player's own.
void OverviewPage::Init(const Ptr<MainPack>& main) {
  _mainRowContainer->RemoveAll();
  _bonusRowContainer->RemoveAll();
  _bonusRowContainer->object().destroyChildren();      // the headings of the groups
  _playerSpawner->Init(_character, *main);

  InitTalentBonus();
  const auto& ownMain = *MainServerData::Own();
  if (IsOwnHero(*main)) ShowOwn(ownMain);
  else ShowRival(*main, ownMain);
}

void OverviewPage::ShowOwn(const MainPack& ownMain) {
  AddGlovesType(ownMain.gloves);

  BonusPlayer bonuses;
  bonuses.Init(ownMain);
  SetMainInfo(bonuses, /*own=*/nullptr);
  SetBonusInfo(bonuses, /*own=*/nullptr);
}

// Adds a row for a perk. If there is a text with a heading for this perk, a new group begins with the row. For the
// perk `damage`, this text is "HeroPage.group_damage".
Ref<OverviewRowInfo> OverviewPage::AddPerk(const Sprite& icon, const Text& name) {
  Text heading = JsonLocalization::Extra("HeroPage.group_" + name);
  if (!heading.empty()) {
    auto group = _groupPrefab.instantiate(_bonusRowContainer->object());
    setText(group->find("headingText")->get<Label>(), heading);
    _groupRows = group->find("rows");
  }

  auto row = AddRow(*_bonusRowContainer, icon, name);
  row->object().setParent(*_groupRows);  // below the heading; _bonusRowContainer only keeps the row in its list
  return row;
}

// Lists the values and perks of another player's hero, and the difference to the player's own hero. Perks that only
// one of the two heroes has also get a row.
void OverviewPage::ShowRival(const MainPack& rival, const MainPack& ownMain) {
  AddGlovesType(ownMain.gloves);
  AddGlovesType(rival.gloves);

  BonusPlayer ownBonuses;
  ownBonuses.Init(ownMain);
  BonusPlayer rivalBonuses;
  rivalBonuses.Init(rival);

  // Some perks of a hero weaken his opponent. These calls subtract their effect from the other hero's bonuses.
  ownBonuses.SetEnemyBonus(rivalBonuses);
  rivalBonuses.SetEnemyBonus(ownBonuses);

  SetMainInfo(rivalBonuses, &ownBonuses);
  SetBonusInfo(rivalBonuses, &ownBonuses);
}

// Adds a perk to those that get a row, unless it is one of them already.
void OverviewPage::AddBonus(BonusesType type) {
  if (!_bonusType.has(type)) _bonusType.push_back(type);
}

// Adds rows for all perks that talents can give.
void OverviewPage::InitTalentBonus() {
  for (auto type : valuesOf<BonusesType>()) {
    bool hasTalent = AppSettings::Talents()->GetIdTalenBonus(type) != 0;
    if (hasTalent) AddBonus(type);
  }
}

// Adds rows for the perks of all gloves that the game offers now, and of `ownedGloves`.
void OverviewPage::AddGlovesType(const List<Ptr<GlovesData>>& ownedGloves) {
  for (const auto& entry : AppSettings::Gloves()->items) {
    if (!entry) continue;

    bool isOwned = FindFirst(ownedGloves, &GlovesData::id, entry->id) != nullptr;
    bool hasRows = entry->IsOn() || isOwned;
    if (hasRows) entry->ForEachBonuses(/*level=*/1, [this](BonusesType type, int) { AddBonus(type); });
  }
}

// Shows the total damage and health.
void OverviewPage::SetMainInfo(const BonusPlayer& shown, const BonusPlayer* own) {
  const auto& icons = IconSetting::Icons().rowInfo;
  auto damage = AddRow(*_mainRowContainer, icons.Damage, "main_damage");
  auto health = AddRow(*_mainRowContainer, icons.Health, "main_health");
  ShowAmount(*damage, &BonusPlayer::FullDamage, shown, own);
  ShowAmount(*health, &BonusPlayer::FullHealth, shown, own);

  bool isComparison = own != nullptr;
  if (isComparison) return;  // there is no room for the sums

  // Show below each total from which parts it is added up.

  Text damageSum = SumText(shown.BaseDamage(), shown.JewelryDamage(), shown.GetBonus(BonusesType::damage));
  Text healthSum = SumText(shown.BaseHealth(), shown.EqupmentHealth(), shown.GetBonus(BonusesType::health));
  damage->SetReview(damageSum);
  health->SetReview(healthSum);
}

void OverviewPage::SetBonusInfo(const BonusPlayer& shown, const BonusPlayer* own) {
  const auto& icons = IconSetting::Icons();
  ShowAmount(*AddPerk(icons.rowInfo.JewelryDamage, "main_jewelry"), &BonusPlayer::JewelryDamage, shown, own);
  ShowAmount(*AddPerk(icons.rowInfo.BonusHealth, "main_equip"), &BonusPlayer::EqupmentHealth, shown, own);
  for (auto type : _bonusType) ShowPerk(*AddPerk(icons.bonusInfo.Get(type), nameOf(type)), type, shown, own);
}
