// The screens on which the player receives gloves, another star for them, or cloth scraps to sew a pair from.
#pragma once
#include "game/awards/award_screen.h"

class Animator;
class GlovesProgressBlock;
class GlovesSlot;
class Image;
class RowInfo;
class StarsLevelPad;

// A pair's name and what it brings at the player's stars. Gloves whose look isn't at hand are passed over.
class GlovesAwardScreen : public AwardScreen {
 public:
  COMPONENT(GlovesAwardScreen, AwardScreen);

 protected:
  bool CanShow(const AwardItem& award) const override;
  void Fill(const Ptr<AwardItem>& award) override;

 private:
  REQUIRED_FIELD(_nameText, Ref<Label>);
  REQUIRED_FIELD(_perks, List<Ref<RowInfo>>);              // those that are left over go
};

// The new star lands beside those that the pair had.
class ScreenGlovesUpgradePopup : public GlovesAwardScreen {
 public:
  COMPONENT(ScreenGlovesUpgradePopup, GlovesAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_glovesSlot, Ref<GlovesSlot>);
  REQUIRED_FIELD(_starsPad, Ref<StarsLevelPad>);
  REQUIRED_FIELD(_animator, Ref<Animator>);
};

// The pair alone, without its stars.
class ScreenGlovesPopup : public GlovesAwardScreen {
 public:
  COMPONENT(ScreenGlovesPopup, GlovesAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_iconImage, Ref<Image>);
};

class ScreenCommonPartsPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenCommonPartsPopup, AmountAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_progressBlock, Ref<GlovesProgressBlock>);
};
