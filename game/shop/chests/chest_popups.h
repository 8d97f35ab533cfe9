// The popups about chests, and the screen for days of premium.
#pragma once
#include "game/awards/award_screen.h"
#include "game/shop/shop_actions.h"

class Image;
class LocalizedText;
class ShopChestJewelry;
class SlotContainer;
struct ChestPreviewPack;
struct MainPack;

// What a chest may hold.
class ChestInfoPopup : public Popup {
 public:
  COMPONENT(ChestInfoPopup, Popup);

  // Lines whose amount the server decides are left out unless the preview has it.
  void Init(ChestType type, const Ptr<ChestPreviewPack>& preview);

 private:
  REQUIRED_FIELD(_headerText, Ref<Label>);
  REQUIRED_FIELD(_chestImage, Ref<Image>);
  REQUIRED_FIELD(_reviewText, Ref<Label>);
  REQUIRED_FIELD(_awardContainer, Ref<SlotContainer>);
};

// The jeweller's box after a battle. A free one has to be opened before the player may leave.
class JewelryChestPopup : public Popup {
 public:
  COMPONENT(JewelryChestPopup, Popup);

  void Init(const Ptr<MainPack>& main);
  void SetClickChestOpen(ShopAction::Box action);
  void OnFront() override;

 private:
  REQUIRED_FIELD(_chestPage, Ref<ShopChestJewelry>);

  Ptr<MainPack> _main;
};

class ScreenPremiumPopup : public AwardScreen {
 public:
  COMPONENT(ScreenPremiumPopup, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_forXDaysLocalized, Ref<LocalizedText>);
};

// A chest as an award, still closed.
class ChestPopup : public AwardScreen {
 public:
  COMPONENT(ChestPopup, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;
  void WaitForTap() override;

  REQUIRED_FIELD(_IconImage, Ref<Image>);
};
