// The award that makes Home Pier grind faster and store more.
#include "engine/ui/parts.h"
#include "game/hero/hero_award_screen.h"
#include "game/hero/items/item_compare_pad.h"
#include "game/player/main_server_data.h"

class ScreenMiningPopup : public HeroAwardScreen {
 public:
  COMPONENT(ScreenMiningPopup, HeroAwardScreen);

 private:
  // The award may tell of only one of both.
  void Fill(const Ptr<AwardItem>& award) override {
    const auto& main = *MainServerData::Own();
    show(_miningComparePad, award->mainbase_mine_upg != nullptr);
    show(_storageComparePad, award->mainbase_capacity_upg != nullptr);
    if (award->mainbase_mine_upg) _miningComparePad->SetBaseMineUpg(*award->mainbase_mine_upg, main);
    if (award->mainbase_capacity_upg) _storageComparePad->SetBaseCapacityUpg(*award->mainbase_capacity_upg, main);
  }

  REQUIRED_FIELD(_miningComparePad, Ref<ItemComparePad>);
  REQUIRED_FIELD(_storageComparePad, Ref<ItemComparePad>);
};
DESCRIBE_COMPONENT(ScreenMiningPopup);

namespace {
const AwardScreen::For<ScreenMiningPopup> mining{AwardType::mainbase_mine_upg};
}
