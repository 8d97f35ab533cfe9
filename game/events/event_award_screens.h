// The screens of what only events give: their tickets, the material of their gloves, free pulls and the two event passes.
#pragma once
#include "game/hero/hero_award_screen.h"

class GlovesProgressBlock;
class Image;
class Particles;

class ScreenEventTicketPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenEventTicketPopup, AmountAwardScreen);
  void SetParticularSprite(ResourceType type);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_resourceImage, Ref<Image>);
  REQUIRED_FIELD(_particularSystem, Ref<Particles>);
};

class ScreenGlovesPartsPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenGlovesPartsPopup, AmountAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_resourceImage, Ref<Image>);
  REQUIRED_FIELD(_progressBlock, Ref<GlovesProgressBlock>);
};

class ScreenSpinPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenSpinPopup, AmountAwardScreen);
};

// A pass, and what it is good for in the event that is on.
class ScreenHuntPassCommonPopup : public HeroAwardScreen {
 public:
  COMPONENT(ScreenHuntPassCommonPopup, HeroAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_resourceName, Ref<Label>);
  REQUIRED_FIELD(_reviewText, Ref<Label>);
};

class ScreenHuntPassPremiumPopup : public ScreenHuntPassCommonPopup {
 public:
  COMPONENT(ScreenHuntPassPremiumPopup, ScreenHuntPassCommonPopup);
};
