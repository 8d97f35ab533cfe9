// Popups that show chests, and the screen for premium days. AwardScreen opens ScreenPremiumPopup when the player
// gets premium days. ChestPopup is an award screen, too, but at present nothing opens it.
#pragma once
#include "game/awards/award_screen.h"
#include "game/shop/shop_actions.h"

class Image;
class LocalizedText;
class ShopChestJewelry;
class SlotContainer;
struct ChestPreviewPack;
struct MainPack;

// Lists what a chest can contain.
class ChestInfoPopup : public Popup {
 public:
  COMPONENT(ChestInfoPopup, Popup);

  // `preview` has the amounts that depend on the player's level. Awards whose amount is missing there aren't
  // listed.
  void Init(ChestType type, const Ptr<ChestPreviewPack>& preview);

 private:
  REQUIRED_FIELD(_headerText, Ref<Label>);
  REQUIRED_FIELD(_chestImage, Ref<Image>);
  REQUIRED_FIELD(_reviewText, Ref<Label>);
  REQUIRED_FIELD(_awardContainer, Ref<SlotContainer>);
};

// The jewelry box that the player has won in a battle. He can't close the popup before he has
// opened the free box.
class JewelryChestPopup : public Popup {
 public:
  COMPONENT(JewelryChestPopup, Popup);

  void Init(const Ptr<MainPack>& main);
  void SetClickChestOpen(ShopAction::Box action);
  void OnFront() override;

 private:
  bool HasFreeBox() const;

  REQUIRED_FIELD(_chestPage, Ref<ShopChestJewelry>);

  Ptr<MainPack> _main;
};

// Shows the premium days that the player gets.
class ScreenPremiumPopup : public AwardScreen {
 public:
  COMPONENT(ScreenPremiumPopup, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_forXDaysLocalized, Ref<LocalizedText>);
};

// Shows a closed chest as an award. The next screen shows what was in it.
class ChestPopup : public AwardScreen {
 public:
  COMPONENT(ChestPopup, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;
  void WaitForTap() override;

  REQUIRED_FIELD(_IconImage, Ref<Image>);
  REQUIRED_FIELD(_nameText, Ref<Label>);
};
