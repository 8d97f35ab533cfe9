#include "game/map/places/parts_chest_popup.h"

#include "game/config/app_settings.h"
#include "game/config/files/global_setting_data.h"
#include "game/hero/gloves/gloves_progress_block.h"
#include "game/player/main_server_data.h"
#include "game/ui/slots/resource_slot.h"
#include "game/ui/slots/slot_container.h"

DESCRIBE_COMPONENT(PartsChestPopup);

namespace {
// Returns the type under which the popup lists this prize. All boosters are listed as `booster_random`, because the
// popup doesn't tell in advance which booster is in a box.
AwardType ListedType(const AwardItem& prize) {
  bool isBooster = prize.AwardType == AwardType::booster;
  return isBooster ? AwardType::booster_random : prize.AwardType;
}
}  // namespace

void PartsChestPopup::Init(int adsOpenedToday, OpenChest openChest) {
  const auto& global = *AppSettings::Global();
  SetClick(std::move(openChest));
  ShowGlovesMaterial();
  CreateAwards();
  CreateChests({.placement = AdsManager::PlacementType::workshop_chest,
                .hasAds = adsOpenedToday < global.workshop_box_ads_limit(),
                .rubyPrice = global.workshop_box_ruby_price});
}

// Lists the awards in all boxes. An award that several boxes contain is listed several times.
void PartsChestPopup::CreateAwards() {
  _rewardContainer->RemoveAll();
  _slots.clear();

  const auto& boxesByAward = AppSettings::Global()->workshop_box_lut;
  for (auto type : _awardTypes) {
    int boxesWithAward = boxesByAward.Get(type);
    uint64_t amountInBox = GetCountResource(type);
    for (int box = 0; box < boxesWithAward; ++box) {
      auto slot = _rewardContainer->Create(type, amountInBox);
      if (slot) _slots.push_back(slot);
    }
  }
}

// Shows how much material for gloves the player has. The boxes can contain this material, which is called
// `common_resource`.
void PartsChestPopup::ShowGlovesMaterial() {
  _glovesProgress->SetProgress(/*gloves=*/nullptr, ResourceType::common_resource);
}

// Returns how much of this award one box contains.
uint64_t PartsChestPopup::GetCountResource(AwardType type) {
  switch (type) {
    case AwardType::coins: {
      int level = MainServerData::Own()->profile->level;
      return static_cast<uint64_t>(AppSettings::Global()->workshop_box_coins_koef * level);
    }
    case AwardType::booster:
    case AwardType::booster_random:
    case AwardType::common_resource: return 1;
    default: return 0;
  }
}

// Marks the prizes of an opened box in the list of awards.
void PartsChestPopup::ShowPrizes(const Prizes* prizes) {
  if (!prizes) return;

  ShowCounters({ResourceType::ruby});  // the other boxes cost rubies
  ShowGlovesMaterial();                // may have changed
  for (const auto& prize : *prizes) MarkWon(ListedType(*prize));
}

void PartsChestPopup::MarkWon(AwardType type) {
  auto slot = std::ranges::find_if(_slots, [type](const auto& candidate) { return candidate->AwardType == type; });
  if (slot == _slots.end()) return;

  (*slot)->SetComplete(true);
  _slots.erase(slot);
}
