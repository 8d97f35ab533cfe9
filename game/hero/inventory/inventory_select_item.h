// A tab of the inventory: an element, a kind of equipment or a place for a jewel.
#pragma once
#include "game/core/enums.h"
#include "game/ui/widgets/select_item.h"

class SlotSkillIcon;

class InventorySelectItem : public SelectItem {
 public:
  COMPONENT(InventorySelectItem, SelectItem);

  void SetGadgetIcon(FigureType figure);
  void SetEquipmentIcon(EquipmentType type);
  void SetJewelryIcon(JewelrySlotType slot);
  void ShowSelect(bool state) override;

 private:
  void SetPlainIcon(const Sprite& icon);

  REQUIRED_FIELD(backActiveImage, Ref<Image>);             // its rim, and the line that joins it to the drawer
  REQUIRED_FIELD(downBackActiveImage, Ref<Image>);
  REQUIRED_FIELD(skillIcon, Ref<SlotSkillIcon>);
  REQUIRED_FIELD(_face, Ref<SceneObject>);                 // grows while it is selected
};
