// ArmorSelectBox lets the player choose a type of equipment: helmet, armour or boots.
//
//   _armorSelectBox->Init([this](EquipmentType type) { … });      // called after each selection
//   _armorSelectBox->SelectFigure(EquipmentType::helmet);         // selects the helmet, and calls the action, too
#pragma once
#include "game/core/enums.h"
#include "game/ui/widgets/select_box.h"

// One entry of ArmorSelectBox, for one type of equipment.
class ArmorSelectItem : public SelectItem {
 public:
  COMPONENT(ArmorSelectItem, SelectItem);
  using SelectItem::Init;

  virtual void Init(EquipmentType armor, std::function<void(EquipmentType)> selectAction);
  void Select() override;
  EquipmentType Type() const { return _type; }

 private:
  EquipmentType _type = EquipmentType::none;
  std::function<void(EquipmentType)> _selectAction;
};

class ArmorSelectBox : public SelectBox {
 public:
  COMPONENT(ArmorSelectBox, SelectBox);

  void Init(std::function<void(EquipmentType)> selectAction);
  void SelectFigure(EquipmentType type);                   // selects a type of equipment, despite its name
  EquipmentType Selected() const { return _selected; }
  List<Ref<ArmorSelectItem>> ArmorItems() const;           // all entries of the box

 private:
  FIELD(types, List<EquipmentType>);

  std::function<void(EquipmentType)> _selectAction;
  EquipmentType _selected = EquipmentType::none;
};
