// The award that makes Home Pier grind faster and store more.
#pragma once
#include "game/awards/award_screen.h"

class ItemComparePad;

class ScreenMiningPopup : public AwardScreen {
 public:
  COMPONENT(ScreenMiningPopup, AwardScreen);

 private:
  // The award may tell of only one of both.
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_miningComparePad, Ref<ItemComparePad>);
  REQUIRED_FIELD(_storageComparePad, Ref<ItemComparePad>);
};
