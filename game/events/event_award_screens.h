// The screens that show awards which only events give. AwardScreen opens them.
//
// Some events award an event pass. Its owner has advantages until the event ends, such as a free restart each
// day. There is a common pass, and a premium pass that comes with a gadget.
#pragma once
#include "game/awards/award_screen.h"

class GlovesProgressBlock;
class GlovesSlot;
class Image;
class Particles;
class ProgressBar;

// Tickets and other resources of an event.
class ScreenEventTicketPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenEventTicketPopup, AmountAwardScreen);

 private:
  void ShowResourceType(ResourceType type);
  void SetParticularSprite(ResourceType type);  // sets the icon that the particles show
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_resourceImage, Ref<Image>);
  REQUIRED_FIELD(_particularSystem, Ref<Particles>);
};

// Material for the gloves of the event. The screen shows their progress to the next star.
class ScreenGlovesPartsPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenGlovesPartsPopup, AmountAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_resourceImage, Ref<Image>);
  REQUIRED_FIELD(_progressBlock, Ref<GlovesProgressBlock>);
};

// Material for gloves that have no stars. The player gets these gloves when he has collected enough `gold_parts`.
// No present event has such gloves, so AwardScreen always opens ScreenGlovesPartsPopup instead.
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
  FIELD(_glovesKeyword, Text);  // the gloves that need the material
};

// Free spins.
class ScreenSpinPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenSpinPopup, AmountAwardScreen);
};

// The common event pass. The screen explains what the pass does in the current event.
class ScreenHuntPassCommonPopup : public AwardScreen {
 public:
  COMPONENT(ScreenHuntPassCommonPopup, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_resourceName, Ref<Label>);
  REQUIRED_FIELD(_reviewText, Ref<Label>);
};

// The premium event pass.
class ScreenHuntPassPremiumPopup : public ScreenHuntPassCommonPopup {
 public:
  COMPONENT(ScreenHuntPassPremiumPopup, ScreenHuntPassCommonPopup);
};
