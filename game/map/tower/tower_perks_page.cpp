#include "game/map/tower/tower_perks_page.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/text/localize_key.h"
#include "game/core/big_digit_format.h"
#include "game/core/find.h"
#include "game/map/tower/tower_rules.h"
#include "game/player/main_pack.h"

DESCRIBE_COMPONENT(TowerPerksDamageBlock);
DESCRIBE_COMPONENT(TowerPerksPage);

namespace {
constexpr Color noTint;  // white

// Returns the player's perks in the order in which he has found them. `history` lists them in this order, but
// without those that he has found since it was loaded.
List<BonusesType> InOrderOfFinding(const Map<BonusesType, float>& ownPerks, const List<Ptr<TowerPerkData>>& history) {
  List<BonusesType> perks;
  for (const auto& found : history) {
    auto perk = found->BonusesType();
    bool isOwned = ownPerks.contains(perk);
    if (isOwned && !perks.has(perk)) perks.push_back(perk);
  }
  for (const auto& [perk, percent] : ownPerks) {
    bool isNew = !perks.has(perk);
    if (isNew) perks.push_back(perk);
  }
  return perks;
}

// Returns the amp (amplifier) that gives this bonus, for example `line_damage_ice`. Returns null if there is none.
Ptr<TowerAmpsInfo> AmpWithBonus(BonusesType bonus) {
  return FindFirst(GlobalSettingData::Instance()->tower_amps_list,
                   [bonus](const auto& amp) { return amp.BonusesType() == bonus; });
}

// Returns the damage that an amp (amplifier) adds for this player's hero, for example "+15", or "0".
Text DamageText(const MainPack& main, TowerType amp) {
  float share = main.tower_data->GetDamagePercent(amp);
  uint64_t damage = ShareOfDamage(share, main.profile->damage);
  Text sign = damage > 0 ? "+" : "";
  return sign + BigDigitFormat::Get(damage);
}
}  // namespace

void TowerPerksDamageBlock::SetInfo(const Text& text) { setText(_nameText, text); }
void TowerPerksDamageBlock::SetDamage(const Text& text) { setText(_damageText, text); }

void TowerPerksDamageBlock::ShowColor(bool hasDamage) {
  setColor(_damageText, hasDamage ? _color : _colorOfNone);
  setColor(_lens, hasDamage ? noTint : _lensColorOfNone);
  show(_light, hasDamage);
}

void TowerPerksPage::Init(const MainPack& main) {
  ShowDamage(main);
  ShowUnlocked(main);
  ShowPossible(main);
}

// Shows in each block how much damage one of the amps adds for this player's hero.
void TowerPerksPage::ShowDamage(const MainPack& main) {
  for (const auto& block : _damageBlocks) {
    auto bonus = block->BonusesType();
    block->SetInfo(LocalizeKey::GetBonusName(bonus));

    auto amp = AmpWithBonus(bonus);
    if (!amp) continue;

    block->SetDamage(DamageText(main, amp->TowerType()));
    block->ShowColor(main.tower_data->GetDamagePercent(amp->TowerType()) > 0);
  }
}

void TowerPerksPage::ShowUnlocked(const MainPack& main) {
  const auto& ownPerks = main.TowerPerks;  // the player's perks, with their percentages

  _containerPerkUnlocked->destroyChildren();
  for (auto perk : InOrderOfFinding(ownPerks, /*history=*/main.tower_perks)) {
    auto row = _perkRowPrefab.instantiate(_containerPerkUnlocked);
    row->Set(perk);
    row->SetPercent(ownPerks.at(perk));
  }

  show(_headerUnlockedSwitch, !ownPerks.empty());
}

// Lists the perks that the player hasn't found yet.
void TowerPerksPage::ShowPossible(const MainPack& main) {
  auto missingPerks = _perks;
  std::erase_if(missingPerks, [&](BonusesType perk) { return main.TowerPerks.contains(perk); });

  _containerPerkPossible->destroyChildren();
  for (auto perk : missingPerks) {
    auto row = _missingPerkPrefab.instantiate(_containerPerkPossible);
    row->ShowValue(false);
    row->ShowTransparent(true);
    row->Set(perk);
  }

  show(_headerPossibleSwitch, !missingPerks.empty());
}
