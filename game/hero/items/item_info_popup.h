// The card of a gadget or a piece of equipment that the player doesn't own yet, beside what he wears in its place.
#pragma once
#include "game/core/item_data.h"
#include "game/ui/popups/popup.h"

class ItemComparePad;
class PopupRow;
class RowContainer;
class SkillGradientSlot;
class TypeRowInfo;

class ItemInfoPopup : public Popup {
 public:
  COMPONENT(ItemInfoPopup, Popup);
  void Init(AwardType type, const Ptr<ItemData>& item);      // all but equipment is a gadget

 private:
  REQUIRED_FIELD(_infoCompare, Ref<ItemComparePad>);
  REQUIRED_FIELD(_infoSlot, Ref<SkillGradientSlot>);
  REQUIRED_FIELD(_infoType, Ref<TypeRowInfo>);
  REQUIRED_FIELD(_rarityHeader, Ref<PopupRow>);
  REQUIRED_FIELD(_rowContainer, Ref<RowContainer>);
};
