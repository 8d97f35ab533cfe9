#include "game/map/places/parts_chest_popup.h"

#include "game/config/app_settings.h"
#include "game/config/files/global_setting_data.h"
#include "game/hero/gloves/gloves_progress_block.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/slots/resource_slot.h"
#include "game/ui/slots/slot_container.h"

DESCRIBE_COMPONENT(PartsChestPopup);

void PartsChestPopup::Init(int adsOpenedToday, OpenChest openChest) {
  _clickChestAction = std::move(openChest);
  _isAds = adsOpenedToday < AppSettings::Global()->workshop_box_ads_limit();
  _glovesProgress->SetProgress(nullptr, ResourceType::common_resource, 0);
  CreateAwards();
  for (int made = 0; made < _chestCount; ++made)
    Offer(*_chests.emplace_back(_chestPrefab.instantiate(_chestContainer)), ChestOpenType::free);
}

void PartsChestPopup::CreateAwards() {
  _rewardContainer->RemoveAll();
  _slots.clear();
  for (auto type : _awardTypes)
    for (int left = AppSettings::Global()->workshop_box_lut.Get(type); left > 0; --left)
      if (auto slot = _rewardContainer->Create(type, GetCountResource(type))) _slots.push_back(slot);
}

uint64_t PartsChestPopup::GetCountResource(AwardType type) {
  switch (type) {
    case AwardType::coins:
      return static_cast<uint64_t>(AppSettings::Global()->workshop_box_coins_koef * MainServerData::Own()->profile->level);
    case AwardType::booster:
    case AwardType::booster_random:
    case AwardType::common_resource: return 1;
    default: return 0;
  }
}

void PartsChestPopup::Offer(PartChestItem& chest, ChestOpenType type) {
  auto price = static_cast<uint64_t>(AppSettings::Global()->workshop_box_ruby_price);
  chest.Init(type, [this](Ref<PartChestItem> pressed) { OnClickChestButton(pressed); }, AdsManager::PlacementType::workshop_chest, price);
}

void PartsChestPopup::OnClickChestButton(const Ref<PartChestItem>& chest) {
  _openChest = chest;
  if (!_clickChestAction) return;
  _clickChestAction(chest->ChestOpenType, [popup = Ref<PartsChestPopup>(this)](const auto& prizes) {
    if (popup) popup->UpdateAfterBuy(prizes);
  });
}

void PartsChestPopup::UpdateAfterBuy(const List<Ptr<AwardItem>>& prizes) {
  // Also when the server has refused: else the player could never leave.
  AllowClosing();
  if (prizes.empty()) return;
  resources = {ResourceType::ruby};
  PopupManager::ShowResourceBar();
  _glovesProgress->SetProgress(nullptr, ResourceType::common_resource, 0);
  for (const auto& prize : prizes) MarkWon(prize->AwardType == AwardType::booster ? AwardType::booster_random : prize->AwardType);
  auto chest = std::exchange(_openChest, nullptr);
  if (!chest) return;
  bool wasFree = chest->ChestOpenType == ChestOpenType::free;
  chest->ChestOpenType = ChestOpenType::opened;
  chest->OpenChest();
  if (wasFree) PriceTheRest();
}

void PartsChestPopup::MarkWon(AwardType type) {
  auto slot = std::ranges::find(_slots, type, [](const auto& one) { return one->AwardType; });
  if (slot == _slots.end()) return;
  (*slot)->SetComplete(true);
  _slots.erase(slot);
}

void PartsChestPopup::PriceTheRest() {
  auto shut = _chests;
  std::erase_if(shut, [](const auto& chest) { return chest->ChestOpenType != ChestOpenType::free; });
  for (const auto& chest : shut) Offer(*chest, _isAds && chest == shut.back() ? ChestOpenType::ads : ChestOpenType::ruby);
}

void PartsChestPopup::AllowClosing() {
  useCloseButton = true;
  PopupManager::ShowBackButton();
}
