// The award that makes Home Pier grind faster and store more.
#pragma once
#include "game/hero/hero_award_screen.h"

class ItemComparePad;

class ScreenMiningPopup : public HeroAwardScreen {
 public:
  COMPONENT(ScreenMiningPopup, HeroAwardScreen);

 private:
  // The award may tell of only one of both.
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_miningComparePad, Ref<ItemComparePad>);
  REQUIRED_FIELD(_storageComparePad, Ref<ItemComparePad>);
};
