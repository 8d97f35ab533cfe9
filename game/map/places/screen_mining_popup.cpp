#include "game/map/places/screen_mining_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/hero/items/item_compare_pad.h"
#include "game/player/main_server_data.h"

DESCRIBE_COMPONENT(ScreenMiningPopup);

void ScreenMiningPopup::Fill(const Ptr<AwardItem>& award) {
  const auto& main = *MainServerData::Own();
  show(_miningComparePad, award->mainbase_mine_upg != nullptr);
  show(_storageComparePad, award->mainbase_capacity_upg != nullptr);
  if (award->mainbase_mine_upg) _miningComparePad->SetBaseMineUpg(*award->mainbase_mine_upg, main);
  if (award->mainbase_capacity_upg) _storageComparePad->SetBaseCapacityUpg(*award->mainbase_capacity_upg, main);
}
