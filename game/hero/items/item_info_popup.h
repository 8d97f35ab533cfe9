// ItemInfoPopup shows a gadget or a piece of equipment that the player can get, for example in an offer. It
// compares the item with the one that the hero wears.
//
//   auto popup = PopupManager::Open<ItemInfoPopup>();
//   if (popup) popup->Init(AwardType::gadget, gadget);
#pragma once
#include "game/core/item_data.h"
#include "game/ui/popups/popup.h"

class ItemComparePad;
class Label;
class LocalizedText;
class PopupRow;
class RowContainer;
class SkillGradientSlot;
class TypeRowInfo;

class ItemInfoPopup : public Popup {
 public:
  COMPONENT(ItemInfoPopup, Popup);

  // Shows a gadget, or a piece of equipment if `type` is AwardType::equipment.
  void Init(AwardType type, const Ptr<ItemData>& item);

 private:
  void ShowPlace(const ItemData& item);
  void ShowLevelLock(const ItemData& item);

  REQUIRED_FIELD(_infoCompare, Ref<ItemComparePad>);
  REQUIRED_FIELD(_infoSlot, Ref<SkillGradientSlot>);
  REQUIRED_FIELD(_infoType, Ref<TypeRowInfo>);
  REQUIRED_FIELD(_rarityHeader, Ref<PopupRow>);
  REQUIRED_FIELD(_placeText, Ref<Label>);              // which chests can hold the item
  REQUIRED_FIELD(_levelLockText, Ref<LocalizedText>);  // how many levels the player lacks to wear the item
  REQUIRED_FIELD(_rowContainer, Ref<RowContainer>);
};
