#include "game/map/tower/tower_chest_popup.h"

#include <ranges>

#include "game/battle/battle_answers.h"
#include "game/config/files/global_setting_data.h"
#include "game/core/find.h"
#include "game/map/tower/stone_progress_block.h"
#include "game/map/tower/tower_loot.h"
#include "game/map/tower/tower_select.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(TowerChestPopup);

void TowerChestPopup::Init(const BattleStepPack& battle) {
  _main = MainServerData::GetReceive();
  const auto& tower = *_main->tower_data;
  _hasAds = tower.box_ads_day_cnt < GlobalSettingData::Instance()->tower_box_ads_day_cnt;
  _stoneProgress->Init(*_main, tower.TowerType());
  _towerSelect->ShowTower(tower.TowerType());
  for (int made = 0; made < _chestCount; ++made) {
    _chests.push_back(_chestPrefab.instantiate(_chestContainer));
    Offer(*_chests.back(), ChestOpenType::free);
  }
  CreateAwards(battle.awards);
  ShowCounters({HasFree() ? ResourceType::box_free_open : ResourceType::ruby});
  if (HasFree()) return;
  ShowBackButton();
  AskForPayment();
}

void TowerChestPopup::CreateAwards(const Prizes& awards) {
  _rewardContainer->destroyChildren();
  _slots.clear();
  for (const auto& loot : GlobalSettingData::Instance()->TowerBoxesLoot()) {
    auto told = loot->AwardType == AwardType::amp_resource ? loot : FindFirst(awards, &AwardItem::AwardType, loot->AwardType);
    auto slot = CreateLootSlot(_rewardContainer, loot->AwardType, _main->tower_data->TowerType(), told ? told->Value() : 1);
    if (slot) _slots.push_back(slot);
  }
}

void TowerChestPopup::Offer(PartChestItem& chest, ChestOpenType type) {
  auto price = static_cast<uint64_t>(GlobalSettingData::Instance()->tower_box_open_ruby_price);
  chest.Init(type, [this](Ref<PartChestItem> pressed) { OnClickChestButton(pressed); }, AdsManager::PlacementType::tower_chest, price);
}

void TowerChestPopup::OnClickChestButton(const Ref<PartChestItem>& chest) {
  _openChest = chest;
  _clickChestAction(chest->ChestOpenType, [popup = Ref(this)](const Prizes* prizes) {
    if (popup) popup->UpdateAfterBuy(prizes);
  });
}

void TowerChestPopup::UpdateAfterBuy(const Prizes* prizes) {
  ShowBackButton();                        // also when the server has refused: else the player could never leave
  if (!prizes) return ShowCounters({});
  ShowCounters({HasFree() ? ResourceType::box_free_open : ResourceType::ruby});
  _stoneProgress->Init(*_main, _main->tower_data->TowerType());
  for (const auto& prize : *prizes) MarkWon(*prize);
  auto chest = std::exchange(_openChest, nullptr);
  if (!chest) return;
  bool wasFree = std::exchange(chest->ChestOpenType, ChestOpenType::opened) == ChestOpenType::free;
  chest->OpenChest();
  if (wasFree && !HasFree()) AskForPayment();
}

void TowerChestPopup::MarkWon(const AwardItem& prize) {
  auto amount = prize.AwardType == AwardType::tower_perk ? 1 : prize.Value();      // a perk's value is its name
  auto slot = std::ranges::find_if(_slots, [&](const auto& each) { return each->AwardType == prize.AwardType && each->Count == amount; });
  if (slot == _slots.end()) return;
  (*slot)->SetComplete(true);
  _slots.erase(slot);
}

void TowerChestPopup::AskForPayment() {
  bool isVideoLeft = _hasAds;
  for (const auto& chest : std::views::reverse(_chests))
    if (chest->ChestOpenType == ChestOpenType::free)
      Offer(*chest, std::exchange(isVideoLeft, false) ? ChestOpenType::ads : ChestOpenType::ruby);
}

bool TowerChestPopup::HasFree() const { return _main->tower_data->box_free_open > 0; }

void TowerChestPopup::ShowCounters(List<ResourceType> types) {
  resources = std::move(types);
  PopupManager::ShowResourceBar();
}

void TowerChestPopup::ShowBackButton() {
  useCloseButton = true;
  PopupManager::ShowBackButton();
}
