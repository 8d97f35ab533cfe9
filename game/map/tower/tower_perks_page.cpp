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
// Returns the player's perks in the order in which he has found them. New perks come last. They are only in
// `TowerPerks` until his state is loaded again.
List<BonusesType> UnlockedPerks(const MainPack& main) {
  const auto& loadedPerks = main.tower_perks;
  const auto& presentPerks = main.TowerPerks;

  List<BonusesType> perks;
  for (const auto& perkData : loadedPerks) {
    auto perk = perkData->BonusesType();
    if (presentPerks.contains(perk) && !perks.has(perk)) perks.push_back(perk);
  }
  for (const auto& [perk, percent] : presentPerks) {
    if (!perks.has(perk)) perks.push_back(perk);
  }
  return perks;
}

// Returns the damage that an amp (amplifier) adds for this player's hero, for example "+15".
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
  setColor(_lens, hasDamage ? Color{} : _lensColorOfNone);
  show(_light, hasDamage);
}

void TowerPerksPage::Init(const MainPack& main) {
  ShowDamage(main);
  ShowUnlocked(main);
  ShowPossible(main);
}

// Shows in each block how much damage one of the amps (amplifiers) adds for this player's hero. The block's
// bonus, for example `line_damage_ice`, tells which amp this is.
void TowerPerksPage::ShowDamage(const MainPack& main) {
  const auto& amps = GlobalSettingData::Instance()->tower_amps_list;

  for (const auto& block : _damageBlocks) {
    auto bonus = block->BonusesType();
    block->SetInfo(LocalizeKey::GetBonusName(bonus));

    auto amp = FindFirst(amps, [bonus](const auto& info) { return info.BonusesType() == bonus; });
    if (!amp) continue;

    block->SetDamage(DamageText(main, amp->TowerType()));
    block->ShowColor(main.tower_data->GetDamagePercent(amp->TowerType()) > 0);
  }
}

void TowerPerksPage::ShowUnlocked(const MainPack& main) {
  _containerPerkUnlocked->destroyChildren();
  for (auto perk : UnlockedPerks(main)) {
    auto row = _perkRowPrefab.instantiate(_containerPerkUnlocked);
    row->Set(perk);
    row->SetPercent(main.TowerPerks.at(perk));
  }

  show(_headerUnlockedSwitch, !main.TowerPerks.empty());
}

// Lists the perks that the player hasn't found yet.
void TowerPerksPage::ShowPossible(const MainPack& main) {
  auto missingPerks = _perks;
  std::erase_if(missingPerks, [&](BonusesType perk) { return main.TowerPerks.contains(perk); });

  _containerPerkPossible->destroyChildren();
  for (auto perk : missingPerks) {
    auto row = _perkRowPrefab.instantiate(_containerPerkPossible);
    row->ShowValue(false);
    row->ShowTransparent(true);
    row->Set(perk);
  }

  show(_headerPossibleSwitch, !missingPerks.empty());
}
