// The screens that show awards which the shop sells: premium days and chests. AwardScreen opens them.
#pragma once
#include "game/awards/award_screen.h"

class Image;
class LocalizedText;

// Premium days.
class ScreenPremiumPopup : public AwardScreen {
 public:
  COMPONENT(ScreenPremiumPopup, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_forXDaysLocalized, Ref<LocalizedText>);
};

// A closed chest. The next screen shows what was in it. At present nothing opens this screen, because the player
// sees the contents of a chest at once.
class ChestPopup : public AwardScreen {
 public:
  COMPONENT(ChestPopup, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;
  void WaitForTap() override;

  REQUIRED_FIELD(_IconImage, Ref<Image>);
};
