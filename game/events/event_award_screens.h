// The screens for the awards that only events give. To show awards, call TakeAwards() in award_controler.h, which
// opens the right screen for each award.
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

// Shows won tickets and other resources of an event.
class ScreenEventTicketPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenEventTicketPopup, AmountAwardScreen);

 private:
  void ShowResourceType(ResourceType type);
  void SetParticularSprite(ResourceType type);  // sets the icon of the particles, in spite of its name
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_resourceImage, Ref<Image>);
  REQUIRED_FIELD(_particularSystem, Ref<Particles>);
};

// Shows that the player has won parts for the event's gloves. A bar shows how many parts he has for the next star
// of the gloves.
class ScreenGlovesPartsPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenGlovesPartsPopup, AmountAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;
  Text UseOf(const AwardItem& award) const override;

  REQUIRED_FIELD(_resourceImage, Ref<Image>);
  REQUIRED_FIELD(_progressBlock, Ref<GlovesProgressBlock>);
};

// Shows that the player has won `gold_parts`, from which he gets the event's gloves. This screen is for events whose
// gloves have no stars. There is no such event at present, so ScreenGlovesPartsPopup opens instead.
class ScreenMeteoritePopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenMeteoritePopup, AmountAwardScreen);

 private:
  bool CanShow(const AwardItem& award) const override { return award.ResourceType == ResourceType::gold_parts; }
  void Fill(const Ptr<AwardItem>& award) override;
  Text UseOf(const AwardItem& award) const override;
  Task<> ShowGloves();

  REQUIRED_FIELD(_glovesSlot, Ref<GlovesSlot>);
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_completeSwitch, Ref<SceneObject>);
  FIELD(_glovesKeyword, Text);  // the gloves that need the `gold_parts`
};

// Shows won free spins.
class ScreenSpinPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenSpinPopup, AmountAwardScreen);
};

// Shows that the player has got the common event pass, and explains what the pass does in the current event,
// which is a hunt or a map event.
class ScreenHuntPassCommonPopup : public AwardScreen {
 public:
  COMPONENT(ScreenHuntPassCommonPopup, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_resourceName, Ref<Label>);
  REQUIRED_FIELD(_reviewText, Ref<Label>);
  REQUIRED_FIELD(_mapPictures, Ref<SceneObject>);   // shown beside the text in a map event
  REQUIRED_FIELD(_huntPictures, Ref<SceneObject>);  // shown beside the text in a hunt
};

// Like ScreenHuntPassCommonPopup, but for the premium event pass.
class ScreenHuntPassPremiumPopup : public ScreenHuntPassCommonPopup {
 public:
  COMPONENT(ScreenHuntPassPremiumPopup, ScreenHuntPassCommonPopup);
};
