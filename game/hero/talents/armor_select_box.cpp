/*
 * Creates an entry for each of `types` and remembers which type is selected. An entry's Select()
 * passes its type to SelectFigure(), which updates the highlight of the entries and then calls the
 * action given to the box.
 */
#include "game/hero/talents/armor_select_box.h"

#include "game/config/assets/icon_setting.h"

DESCRIBE_COMPONENT(ArmorSelectItem);
DESCRIBE_COMPONENT(ArmorSelectBox);

void ArmorSelectItem::Init(EquipmentType armor, std::function<void(EquipmentType)> selectAction) {
  SetIcon(IconSetting::Icons().armorIcon.Get(armor));
  // For the helmet, the key is "Popup.Inventory.slot_helmet_name".
  SetName("Popup.Inventory.slot_" + nameOf(armor) + "_name");
  _selectAction = std::move(selectAction);
  _type = armor;
}

void ArmorSelectItem::Select() {
  if (_selectAction) _selectAction(_type);
}

void ArmorSelectBox::Init(std::function<void(EquipmentType)> selectAction) {
  if (selectItemPrefab) {
    for (auto type : types) {
      auto item = CreateItem<ArmorSelectItem>();
      item->Init(type, [this](EquipmentType selected) { SelectFigure(selected); });
    }
  }
  _selectAction = std::move(selectAction);
}

// Selects a type of equipment. In other classes, a "figure" is an element, such as fire.
void ArmorSelectBox::SelectFigure(EquipmentType type) {
  // This is set before the action runs, so the action can already read the new type from
  // Selected().
  _selected = type;
  for (const auto& item : ArmorItems()) item->ShowSelect(item->Type() == type);
  if (_selectAction) _selectAction(type);
}

List<Ref<ArmorSelectItem>> ArmorSelectBox::ArmorItems() const {
  List<Ref<ArmorSelectItem>> items;
  for (const auto& item : _selectItems) {
    // The cast gives null for an entry of another class, which is then left out.
    auto* armorItem = dynamic_cast<ArmorSelectItem*>(item.get());
    if (armorItem) items.push_back(armorItem);
  }
  return items;
}
