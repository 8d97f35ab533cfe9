// The popups of chests. AwardControler::ShowInfoChest opens ChestInfoPopup, which tells what a chest can contain.
// ShopController opens JewelryChestPopup when the player has won a jewelry box in a battle.
#pragma once
#include "game/shop/shop_actions.h"
#include "game/ui/popups/popup.h"

class Image;
class Label;
class ShopChestJewelry;
class SlotContainer;
struct ChestPreviewPack;
struct MainPack;

class ChestInfoPopup : public Popup {
 public:
  COMPONENT(ChestInfoPopup, Popup);

  // Shows what the chest can contain. `preview` has the amounts that depend on the player's level. If the amount of
  // an award is missing there, the award isn't listed.
  void Init(ChestType type, const Ptr<ChestPreviewPack>& preview);

 private:
  REQUIRED_FIELD(_headerText, Ref<Label>);
  REQUIRED_FIELD(_chestImage, Ref<Image>);
  REQUIRED_FIELD(_reviewText, Ref<Label>);
  FIELD(_countText, Ref<Label>);  // how many of the contents the player gets
  REQUIRED_FIELD(_awardContainer, Ref<SlotContainer>);
};

// The player can't close this popup before he has opened the free box.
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
