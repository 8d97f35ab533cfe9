// The screens of what only events give: their tickets, the material of their gloves, free pulls and the two event
// passes.
#pragma once
#include "game/awards/award_screen.h"

class GlovesProgressBlock;
class GlovesSlot;
class Image;
class Particles;
class ProgressBar;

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

// Gold thread on its way to one pair of gloves that has no stars. No kind of award opens it by itself.
class ScreenMeteoritePopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenMeteoritePopup, AmountAwardScreen);

 private:
  bool CanShow(const AwardItem& award) const override { return award.ResourceType == ResourceType::gold_parts; }
  void Fill(const Ptr<AwardItem>& award) override;
  Task<> ShowGloves();

  REQUIRED_FIELD(_glovesSlot, Ref<GlovesSlot>);
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_completeSwitch, Ref<SceneObject>);
  FIELD(_glovesKeyword, Text);
};

class ScreenSpinPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenSpinPopup, AmountAwardScreen);
};

// A pass, and what it is good for in the event that is on.
class ScreenHuntPassCommonPopup : public AwardScreen {
 public:
  COMPONENT(ScreenHuntPassCommonPopup, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_resourceName, Ref<Label>);
  REQUIRED_FIELD(_reviewText, Ref<Label>);
};

class ScreenHuntPassPremiumPopup : public ScreenHuntPassCommonPopup {
 public:
  COMPONENT(ScreenHuntPassPremiumPopup, ScreenHuntPassCommonPopup);
};
