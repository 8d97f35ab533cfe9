// The award screens for gloves and for the material that gloves are made of. TakeAwards() gives an award to the
// player, and opens its screen (see game/awards/award_controler.h):
//
//   co_await TakeAwards({make<AwardItem>(AwardType::gloves, glovesId)}, CategoryType::buy, ReasonType::ruby);
#pragma once
#include "game/awards/award_screen.h"

class Animator;
class GlovesProgressBlock;
class GlovesSlot;
class Image;
class RowInfo;
class StarsLevelPad;
struct GlovesInfo;

// Returns the first perk of gloves with this number of stars: "+4% critical chance". From the second star on, the
// text also says how strong the perk was before: "+4% › +7% critical chance".
Text FirstPerk(const GlovesInfo& gloves, int stars);

// The base of the award screens for gloves. Shows the name of the gloves, and their perks with the stars that they
// have now. If their GloveInfo hasn't been loaded, the screen closes at once.
class GlovesAwardScreen : public AwardScreen {
 public:
  COMPONENT(GlovesAwardScreen, AwardScreen);

 protected:
  bool CanShow(const AwardItem& award) const override;
  void Fill(const Ptr<AwardItem>& award) override;

 private:
  void ShowPerks(const GlovesInfo& gloves, int stars);

  REQUIRED_FIELD(_nameText, Ref<Label>);
  REQUIRED_FIELD(_perks, List<Ref<RowInfo>>);              // ShowPerks() destroys the rows that it doesn't need
};

// Shows gloves that have received a new star. An animation adds the star to the earlier ones.
class ScreenGlovesUpgradePopup : public GlovesAwardScreen {
 public:
  COMPONENT(ScreenGlovesUpgradePopup, GlovesAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_glovesSlot, Ref<GlovesSlot>);
  REQUIRED_FIELD(_starsPad, Ref<StarsLevelPad>);
  REQUIRED_FIELD(_animator, Ref<Animator>);
};

// Shows new gloves in a large picture, without stars. The game doesn't use this screen at present, because
// ScreenGlovesUpgradePopup also shows new gloves.
class ScreenGlovesPopup : public GlovesAwardScreen {
 public:
  COMPONENT(ScreenGlovesPopup, GlovesAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_iconImage, Ref<Image>);
};

// Shows that the player has received `common_resource`, the material from which the workshop makes gloves.
class ScreenCommonPartsPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenCommonPartsPopup, AmountAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_progressBlock, Ref<GlovesProgressBlock>);
};
