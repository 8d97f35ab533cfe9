#include "game/shop/chests/chest_popups.h"

#include "engine/ui/ref_helpers.h"
#include "game/awards/chest_contents.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/player/main_pack.h"
#include "game/shop/chests/shop_chest_jewelry.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/slots/resource_slot.h"
#include "game/ui/slots/slot_container.h"

DESCRIBE_COMPONENT(ChestInfoPopup);
DESCRIBE_COMPONENT(JewelryChestPopup);

namespace {
// Moves pictures of awards without an amount to the middle of their slots. In a slot with an amount, the picture is
// higher, so that the amount fits below it.
void CentrePicturesWithoutAmount(const SlotContainer& slots) {
  for (const auto& slot : slots.GetSlots<ResourceSlot>()) {
    auto picture = slot->object().child("_icon");
    if (!picture || slot->Count != 0) continue;

    Placement placement = picture->placement();
    float sideMargin = placement.anchorMin.x;  // the margins above and below become equal to it
    placement.anchorMin.y = sideMargin;
    placement.anchorMax.y = 1 - sideMargin;
    picture->place(placement);
  }
}
}  // namespace

void ChestInfoPopup::Init(ChestType type, const Ptr<ChestPreviewPack>& preview) {
  _headerText->setText(LocalizeKey::GetChestName(type));
  showSprite(_chestImage, IconSetting::Icons().chestIcon.Get(type));
  _reviewText->setText(LocalizeKey::GetChestReview(type));
  Text count = JsonLocalization::Extra("Popup.ChestInfo." + nameOf(type) + "_count");
  setText(_countText, count);
  show(_countText, !count.empty());
  ListChestContents(*_awardContainer, type, preview);
  CentrePicturesWithoutAmount(*_awardContainer);
}

void JewelryChestPopup::Init(const Ptr<MainPack>& main) {
  _main = main;
  _chestPage->Init(main);
  _chestPage->ShowButtonCollection(false);

  bool mustOpenFreeBox = HasFreeBox();
  useCloseButton = !mustOpenFreeBox;
  PopupManager::ShowBackButton();  // or hides the button, as `useCloseButton` says
}

bool JewelryChestPopup::HasFreeBox() const { return _main->JewelryBox->free_open >= 1; }

void JewelryChestPopup::SetClickChestOpen(ShopAction::Box action) { _chestPage->SetClickChestOpen(std::move(action)); }

// Lets the player leave when he has opened all free boxes. This runs when the screens with the prizes have closed.
void JewelryChestPopup::OnFront() {
  if (_main && !HasFreeBox()) AllowClosing();
}
