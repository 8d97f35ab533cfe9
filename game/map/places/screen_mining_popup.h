// The award screen for an upgrade of the main base on the map. The upgrade raises how fast the base produces coins,
// how many coins it can store, or both.
#pragma once
#include "game/awards/award_screen.h"

class ItemComparePad;

class ScreenMiningPopup : public AwardScreen {
 public:
  COMPONENT(ScreenMiningPopup, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_miningComparePad, Ref<ItemComparePad>);
  REQUIRED_FIELD(_storageComparePad, Ref<ItemComparePad>);
};
