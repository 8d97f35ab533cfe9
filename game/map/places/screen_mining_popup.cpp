#include "game/map/places/screen_mining_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/hero/items/item_compare_pad.h"
#include "game/player/main_server_data.h"

DESCRIBE_COMPONENT(ScreenMiningPopup);

// Compares the main base before and after the upgrade: how fast the base produces coins, and how many coins it can
// store. Hides the comparison of a value that hasn't changed.
void ScreenMiningPopup::Fill(const Ptr<AwardItem>& award) {
  const auto& main = *MainServerData::Own();
  const auto& miningUpgrade = award->mainbase_mine_upg;  // of the speed
  const auto& storageUpgrade = award->mainbase_capacity_upg;

  show(_miningComparePad, miningUpgrade != nullptr);
  show(_storageComparePad, storageUpgrade != nullptr);
  if (miningUpgrade) _miningComparePad->SetBaseMineUpg(*miningUpgrade, main);
  if (storageUpgrade) _storageComparePad->SetBaseCapacityUpg(*storageUpgrade, main);
}
