// The award screens for premium days and for chests. AwardScreen opens ScreenPremiumPopup when the player gets
// premium days. ChestPopup is for an award that is a closed chest. At present, there is no such award, because
// the server opens each chest at once.
#pragma once
#include "game/awards/award_screen.h"

class Image;
class Label;
class LocalizedText;

class ScreenPremiumPopup : public AwardScreen {
 public:
  COMPONENT(ScreenPremiumPopup, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_forXDaysLocalized, Ref<LocalizedText>);
};

// Shows a closed chest. The next screen shows what is in it.
class ChestPopup : public AwardScreen {
 public:
  COMPONENT(ChestPopup, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;
  Text UseOf(const AwardItem& award) const override;
  void WaitForTap() override;

  REQUIRED_FIELD(_IconImage, Ref<Image>);
  REQUIRED_FIELD(_nameText, Ref<Label>);
};
