#include "game/map/tower/tower_chest_popup.h"

#include "game/battle/battle_answers.h"
#include "game/config/files/global_setting_data.h"
#include "game/core/find.h"
#include "game/map/tower/stone_progress_block.h"
#include "game/map/tower/tower_loot.h"
#include "game/map/tower/tower_select.h"
#include "game/player/main_server_data.h"

DESCRIBE_COMPONENT(TowerChestPopup);

void TowerChestPopup::Init(const BattleStepPack& battle) {
  const auto& global = *GlobalSettingData::Instance();
  _main = MainServerData::Own();
  _towerSelect->ShowTower(_main->tower_data->TowerType());
  CreateAwards(battle.awards);
  CreateChests({.placement = AdsManager::PlacementType::tower_chest,
                .hasAds = _main->tower_data->box_ads_day_cnt < global.tower_box_ads_day_cnt,
                .rubyPrice = global.tower_box_open_ruby_price});
  ShowStock();
}

void TowerChestPopup::CreateAwards(const Prizes& awards) {
  _rewardContainer->destroyChildren();
  _slots.clear();
  for (const auto& loot : GlobalSettingData::Instance()->TowerBoxesLoot()) {
    auto told =
        loot->AwardType == AwardType::amp_resource ? loot : FindFirst(awards, &AwardItem::AwardType, loot->AwardType);
    auto slot =
        CreateLootSlot(_rewardContainer, loot->AwardType, _main->tower_data->TowerType(), told ? told->Value() : 1);
    if (slot) _slots.push_back(slot);
  }
}

void TowerChestPopup::ShowPrizes(const Prizes* prizes) {
  if (!prizes) return ShowCounters({});
  ShowStock();
  for (const auto& prize : *prizes) MarkWon(*prize);
}

// What the next box is paid with, and the stones gathered so far.
void TowerChestPopup::ShowStock() {
  ShowCounters({HasFree() ? ResourceType::box_free_open : ResourceType::ruby});
  _stoneProgress->Init(*_main, _main->tower_data->TowerType());
}

void TowerChestPopup::MarkWon(const AwardItem& prize) {
  auto amount = prize.AwardType == AwardType::tower_perk ? 1 : prize.Value();      // a perk's value is its name
  auto slot = std::ranges::find_if(
      _slots, [&](const auto& each) { return each->AwardType == prize.AwardType && each->Count == amount; });
  if (slot == _slots.end()) return;
  (*slot)->SetComplete(true);
  _slots.erase(slot);
}

bool TowerChestPopup::HasFree() const { return _main->tower_data->box_free_open > 0; }
