// InventorySelectItem is a tab of InventoryPopup. It shows the icon of one slot of the hero.
#pragma once
#include "game/core/enums.h"
#include "game/ui/widgets/select_item.h"

class Label;
class SlotSkillIcon;

class InventorySelectItem : public SelectItem {
 public:
  COMPONENT(InventorySelectItem, SelectItem);

  // Sets the icon of the tab. Call the function for the kind of item that the slot is for.
  void SetGadgetIcon(FigureType figure);
  void SetEquipmentIcon(EquipmentType type);
  void SetJewelryIcon(JewelrySlotType slot);
  void SetName(const Text& name);                          // "Ring 1"
  void ShowSelect(bool state) override;

 private:
  void SetPlainIcon(const Sprite& icon);

  // The rim and the line of the selected tab. For gadgets, they have the colour of the element.
  REQUIRED_FIELD(backActiveImage, Ref<Image>);
  REQUIRED_FIELD(downBackActiveImage, Ref<Image>);
  REQUIRED_FIELD(skillIcon, Ref<SlotSkillIcon>);
  REQUIRED_FIELD(_nameText, Ref<Label>);
  REQUIRED_FIELD(_face, Ref<SceneObject>);                 // becomes larger when the tab is selected
};
