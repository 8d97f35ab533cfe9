#include "game/map/tower/tower_perks_page.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/text/localize_key.h"
#include "game/core/extensions.h"
#include "game/core/find.h"
#include "game/map/tower/tower_rules.h"
#include "game/player/main_pack.h"

DESCRIBE_COMPONENT(TowerPerksDamageBlock);
DESCRIBE_COMPONENT(TowerPerksPage);

namespace {
// Returns the player's perks in the order in which he has found them. `tower_perks` is the
// list that the server sent at the start of the game, in this order. `TowerPerks` contains
// all present perks, also those that he has found since then.
List<BonusesType> UnlockedPerks(const MainPack& main) {
  List<BonusesType> perks;
  auto addOnce = [&](BonusesType perk) {
    bool isOwned = main.TowerPerks.contains(perk);
    if (isOwned && !perks.has(perk)) perks.push_back(perk);
  };

  for (const auto& perkData : main.tower_perks) addOnce(perkData->BonusesType());
  for (const auto& [perk, percent] : main.TowerPerks) addOnce(perk);
  return perks;
}
}  // namespace

void TowerPerksDamageBlock::SetInfo(const Text& text) { setText(_nameText, text); }
void TowerPerksDamageBlock::SetDamage(const Text& text) { setText(_damageText, text); }

void TowerPerksPage::Init(const MainPack& main) {
  ShowDamage(main);
  ShowUnlocked(main);
  ShowPossible(main);
}

// Shows the damage that each amp adds for this player's hero.
void TowerPerksPage::ShowDamage(const MainPack& main) {
  const auto& amps = GlobalSettingData::Instance()->tower_amps_list;

  for (const auto& block : _damageBlocks) {
    auto bonus = block->BonusesType();
    block->SetInfo(LocalizeKey::GetBonusName(bonus));

    auto amp = FindFirst(amps, [bonus](const auto& info) { return info.BonusesType() == bonus; });
    if (!amp) continue;

    float share = main.tower_data->GetDamagePercent(amp->TowerType());
    uint64_t damage = ShareOfDamage(share, main.profile->damage);
    Text sign = damage > 0 ? "+" : "";
    block->SetDamage(sign + BigDigitFormat::Get(damage));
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
