// The popups of chests: ChestInfoPopup tells what a chest can contain, and in JewelryChestPopup the player opens
// a jewelry box that he has won.
#pragma once
#include "game/shop/shop_actions.h"
#include "game/ui/popups/popup.h"

class Image;
class Label;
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
