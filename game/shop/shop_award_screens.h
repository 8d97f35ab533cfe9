// The award screens for premium days and for chests. AwardScreen opens ScreenPremiumPopup when the player gets
// premium days. At present, nothing opens ChestPopup, because the player sees the contents of a chest at once.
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

// Shows a closed chest. The next screen shows what was in it.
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
