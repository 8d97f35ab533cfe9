#include "game/hero/talents/armor_select_box.h"

#include "game/config/assets/icon_setting.h"

DESCRIBE_COMPONENT(ArmorSelectItem);
DESCRIBE_COMPONENT(ArmorSelectBox);

void ArmorSelectItem::Init(EquipmentType armor, std::function<void(EquipmentType)> selectAction) {
  SetIcon(IconSetting::Icons().armorIcon.Get(armor));
  _selectAction = std::move(selectAction);
  _type = armor;
}

void ArmorSelectItem::Select() {
  if (_selectAction) _selectAction(_type);
}

void ArmorSelectBox::Init(std::function<void(EquipmentType)> selectAction) {
  if (selectItemPrefab)
    for (auto type : types)
      CreateItem<ArmorSelectItem>()->Init(type, [this](EquipmentType picked) { SelectFigure(picked); });
  _selectAction = std::move(selectAction);
}

void ArmorSelectBox::SelectFigure(EquipmentType type) {
  _selected = type;
  for (const auto& item : ArmorItems()) item->ShowSelect(item->Type() == type);
  if (_selectAction) _selectAction(type);
}

List<Ref<ArmorSelectItem>> ArmorSelectBox::ArmorItems() const {
  List<Ref<ArmorSelectItem>> items;
  for (const auto& item : _selectItems)
    if (auto* armor = dynamic_cast<ArmorSelectItem*>(item.get())) items.push_back(armor);
  return items;
}
