// The choice between helmet, armour and boots.
#pragma once
#include "game/core/enums.h"
#include "game/ui/widgets/select_box.h"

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
  void SelectFigure(EquipmentType type);
  List<Ref<ArmorSelectItem>> ArmorItems() const;
  EquipmentType Selected() const { return _selected; }

 private:
  FIELD(types, List<EquipmentType>);

  std::function<void(EquipmentType)> _selectAction;
  EquipmentType _selected = EquipmentType::none;
};
