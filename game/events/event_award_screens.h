// The screens that show awards which only events give. AwardScreen opens them.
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
  void SetParticularSprite(ResourceType type);  // sets the icon that the particles show

 private:
  void ShowResourceType(ResourceType type);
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

// Material (`gold_parts`) for a pair of gloves without stars, which the player completes by collecting enough of
// it. No event has such gloves now. So AwardScreen doesn't open this screen, but ScreenGlovesPartsPopup instead.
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

// A common event pass. The screen explains what the pass does in the current event.
class ScreenHuntPassCommonPopup : public AwardScreen {
 public:
  COMPONENT(ScreenHuntPassCommonPopup, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_resourceName, Ref<Label>);
  REQUIRED_FIELD(_reviewText, Ref<Label>);
};

// A premium event pass.
class ScreenHuntPassPremiumPopup : public ScreenHuntPassCommonPopup {
 public:
  COMPONENT(ScreenHuntPassPremiumPopup, ScreenHuntPassCommonPopup);
};
