// The screens that show awards which only events give. To show awards, call TakeAwards() in award_controler.h,
// which opens the right screen for each of them.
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
  void SetParticularSprite(ResourceType type);  // sets the icon that the particles show
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_resourceImage, Ref<Image>);
  REQUIRED_FIELD(_particularSystem, Ref<Particles>);
};

// Shows that the player has won parts for the event's gloves. A bar shows how many parts are missing for their
// next star.
class ScreenGlovesPartsPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenGlovesPartsPopup, AmountAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_resourceImage, Ref<Image>);
  REQUIRED_FIELD(_progressBlock, Ref<GlovesProgressBlock>);
};

// Shows won `gold_parts` in an event whose gloves have no stars. When the player has collected enough of them, he
// gets the gloves. There is no such event at present, so AwardScreen opens ScreenGlovesPartsPopup instead.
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
  REQUIRED_FIELD(_mapPictures, Ref<SceneObject>);   // beside the text, in a map event
  REQUIRED_FIELD(_huntPictures, Ref<SceneObject>);  // the same in a hunt
};

// Like ScreenHuntPassCommonPopup, but for the premium event pass.
class ScreenHuntPassPremiumPopup : public ScreenHuntPassCommonPopup {
 public:
  COMPONENT(ScreenHuntPassPremiumPopup, ScreenHuntPassCommonPopup);
};
