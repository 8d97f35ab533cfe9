#include "game/map/tower/tower_chest_popup.h"

#include "game/battle/battle_answers.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/core/find.h"
#include "game/map/tower/stone_progress_block.h"
#include "game/map/tower/tower_loot.h"
#include "game/map/tower/tower_select.h"
#include "game/player/main_server_data.h"

DESCRIBE_COMPONENT(TowerChestPopup);

namespace {
// Returns how much of this loot a box contains. The number of stones comes from the settings. `awards` contains
// the amounts that depend on the player. All other loot, such as perks, has the amount 1.
uint64_t AmountInBox(const AwardItem& loot, const TowerChestPopup::Prizes& awards) {
  bool isStones = loot.AwardType == AwardType::amp_resource;
  if (isStones) return loot.Value();

  auto award = FindFirst(awards, &AwardItem::AwardType, loot.AwardType);
  return award ? award->Value() : 1;
}

bool Contains(const TowerChestPopup::Prizes& prizes, AwardType type) {
  return FindFirst(prizes, &AwardItem::AwardType, type) != nullptr;
}

// Returns whether the player got this perk for a full bar of stones, and not from the box. A box contains either
// stones or a perk. So if `prizes` contains both, the stones were in the box, and they have filled the bar.
bool IsPerkFromBar(const AwardItem& prize, const TowerChestPopup::Prizes& prizes) {
  return prize.AwardType == AwardType::tower_perk && Contains(prizes, AwardType::amp_resource);
}
}  // namespace

// Shows the boxes for a won battle, and what they contain.
void TowerChestPopup::Init(const BattleStepPack& battle) {
  const auto& global = *GlobalSettingData::Instance();
  _main = MainServerData::Own();

  _towerSelect->ShowTower(_main->tower_data->TowerType());
  CreateAwards(battle.awards);
  CreateChests({.placement = AdsManager::PlacementType::tower_chest,
                .hasAds = _main->tower_data->box_ads_day_cnt < global.tower_box_ads_day_cnt,
                .rubyPrice = global.tower_box_open_ruby_price});
  ShowProgress();
}

// Lists what the boxes contain. `awards` comes from the server. It contains the amounts that depend on the player.
void TowerChestPopup::CreateAwards(const Prizes& awards) {
  _rewardContainer->destroyChildren();
  _slots.clear();

  auto amp = _main->tower_data->TowerType();  // today's amplifier, whose stones can be in the boxes
  for (const auto& loot : GlobalSettingData::Instance()->TowerBoxesLoot()) {
    uint64_t amount = AmountInBox(*loot, awards);
    auto slot = CreateLootSlot(_rewardContainer, loot->AwardType, amp, amount, _namePrefab);
    if (slot) _slots.push_back(slot);
  }
}

// Marks what the player got from a box in the list of awards. `prizes` is null if the request has failed.
void TowerChestPopup::ShowPrizes(const Prizes* prizes) {
  // After a failed request, hide the counters at the top of the screen. They appear again with the next opened box.
  if (!prizes) {
    ShowCounters({});
    return;
  }

  ShowProgress();

  // The player collects stones, and gets a perk when their bar is full. If a stone from the box has filled the bar,
  // `prizes` also contains this perk, although it wasn't in the box.
  for (const auto& prize : *prizes) {
    bool wasInBox = !IsPerkFromBar(*prize, *prizes);
    if (wasInBox) MarkWon(*prize);
  }
}

// Shows the player's stones. Also shows a counter at the top of the screen: his free openings if he has any, and
// otherwise his rubies, because the next box costs rubies.
void TowerChestPopup::ShowProgress() {
  ShowCounters({HasFreeOpening() ? ResourceType::box_free_open : ResourceType::ruby});
  _headerText->setText(
      JsonLocalization::Localize(HasFreeOpening() ? "Popup.Tower.chest_header" : "Popup.Tower.more_header"));
  _lootText->setText(JsonLocalization::Localize(HasOpened() ? "Popup.Tower.pick_won_label" : "Popup.Tower.pick_label"));
  _stoneProgress->Init(*_main, _main->tower_data->TowerType());
}

// Marks this prize as won in the list of awards.
void TowerChestPopup::MarkWon(const AwardItem& prize) {
  // A perk has no amount, so the list shows it with the amount 1.
  bool isPerk = prize.AwardType == AwardType::tower_perk;
  uint64_t amount = isPerk ? 1 : prize.Value();

  auto slot = std::ranges::find_if(_slots, [&](const auto& candidate) {
    return candidate->AwardType == prize.AwardType && candidate->Count == amount;
  });
  if (slot == _slots.end()) return;

  (*slot)->SetComplete(true);
  _slots.erase(slot);  // so that another prize of this kind marks another slot
}

bool TowerChestPopup::HasFreeOpening() const { return _main->tower_data->box_free_open > 0; }
