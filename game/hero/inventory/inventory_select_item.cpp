/*
 * Draws the icon of a tab either as a skill icon with matching colours, for gadgets, or as a plain
 * sprite, for equipment and jewelry, and enlarges the tab's face while it is selected.
 */
#include "game/hero/inventory/inventory_select_item.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/ui/slots/slot_skill_icon.h"

DESCRIBE_COMPONENT(InventorySelectItem);

namespace {
constexpr float selectedScale = 1.25f;
}

void InventorySelectItem::SetGadgetIcon(FigureType figure) {
  const auto& color = GameSetting::Colors().skillColors.GetColor(figure);
  backActiveImage->setColor(color);
  downBackActiveImage->setColor(color);
  skillIcon->Set(figure);
  show(skillIcon, true);
  ShowIcon(false);
}

void InventorySelectItem::SetEquipmentIcon(EquipmentType type) {
  SetPlainIcon(IconSetting::Icons().armorIcon.Get(type));
}

void InventorySelectItem::SetJewelryIcon(JewelrySlotType slot) {
  SetPlainIcon(IconSetting::Icons().jewelryIcons.Get(slot));
}

// Leaves the colours of the two active images as they are, because only gadgets tint them.
void InventorySelectItem::SetPlainIcon(const Sprite& icon) {
  SetIcon(icon);
  show(skillIcon, false);
}

void InventorySelectItem::SetName(const Text& name) { setText(_nameText, name); }

void InventorySelectItem::ShowSelect(bool state) {
  show(selectSwitch, state);
  // The scale is absolute, so repeated calls with the same state don't enlarge the face further.
  _face->setScale(state ? selectedScale : 1);
}
