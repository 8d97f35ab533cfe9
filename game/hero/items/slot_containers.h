// The rows of slots that show what a hero wears: one for each element, each kind of equipment and each place for a
// jewel. Their templates say which, and in what order. A slot that can't do anything tells why.
#pragma once
#include "game/ui/slots/skill_gradient_slot.h"
#include "game/ui/slots/slot_container.h"

struct MainPack;

class GadgetSlotContainer : public SlotContainer {
 public:
  COMPONENT(GadgetSlotContainer, SlotContainer);

  virtual void InitGadgets(const Ptr<MainPack>& main, std::function<void(FigureType)> select);
  const List<FigureType>& SlotTypes() const { return _slotTypes; }
  bool HasSlotType(FigureType type) const { return _slotTypes.has(type); }
  Ref<SkillGradientSlot> GetGadgetSlot(FigureType type) const;         // none for a locked one
  const Map<FigureType, Ref<SkillGradientSlot>>& GadgetSlots() const { return _gadgetSlots; }
  void ShowSelect(FigureType type);

 private:
  FIELD(_slotTypes, List<FigureType>);
  Map<FigureType, Ref<SkillGradientSlot>> _gadgetSlots;
};

class EquipmentSlotContainer : public SlotContainer {
 public:
  COMPONENT(EquipmentSlotContainer, SlotContainer);

  virtual void Init(const Ptr<MainPack>& main, std::function<void(EquipmentType)> select);
  const Map<EquipmentType, Ref<SkillGradientSlot>>& EquipmentSlots() const {
    return _armorSlots;
  }      // without the locked ones
  void ShowSelect(EquipmentType type);

 private:
  FIELD(_slotTypes, List<EquipmentType>);
  Map<EquipmentType, Ref<SkillGradientSlot>> _armorSlots;
};

class JewelrySlotContainer : public SlotContainer {
 public:
  using ClickSlot = std::function<void(JewelrySlotType, std::function<void()>)>;
  COMPONENT(JewelrySlotContainer, SlotContainer);

  virtual void Init(const Ptr<MainPack>& main);
  void SetClickSlot(ClickSlot action) { _clickSlotAction = std::move(action); }
  bool HasSlotType(JewelrySlotType type) const { return _slotTypes.has(type); }
  Ref<SkillGradientSlot> GetSlot(JewelrySlotType type) const;
  const Map<JewelrySlotType, Ref<SkillGradientSlot>>& JewelrySlots() const { return _jewelrySlots; }
  void ShowSelect(JewelrySlotType type);

 private:
  FIELD(_slotTypes, List<JewelrySlotType>);
  Map<JewelrySlotType, Ref<SkillGradientSlot>> _jewelrySlots;
  ClickSlot _clickSlotAction;
};

// The slot of a jewel that is only looked at: its template has neither the charge nor the eye's button.
class JewelrySlot : public SkillGradientSlot {
 public:
  COMPONENT(JewelrySlot, SkillGradientSlot);
};
