// Rows of slots that show what a hero wears: gadgets, equipment or jewelry. The templates decide which slots
// there are, and in which order. A press on a locked or empty slot shows a hint that gives the reason.
//
//   _gadgetSlotContainer->InitGadgets(main, [this](FigureType type) { OpenInventory(type); });
//
//   _jewelrySlotContainer->Init(main);
//   _jewelrySlotContainer->SetClickSlot([this](JewelrySlotType type, auto) { OpenInventory(type); });
#pragma once
#include "game/ui/slots/skill_gradient_slot.h"
#include "game/ui/slots/slot_container.h"

struct MainPack;

class GadgetSlotContainer : public SlotContainer {
 public:
  COMPONENT(GadgetSlotContainer, SlotContainer);

  // Shows the hero's gadgets. `select` is called when the player taps a slot for which he has a gadget.
  virtual void InitGadgets(const Ptr<MainPack>& main, std::function<void(FigureType)> select);
  const List<FigureType>& SlotTypes() const { return _slotTypes; }
  bool HasSlotType(FigureType type) const { return _slotTypes.has(type); }
  // Returns the slot for this element, or null if the slot is still locked.
  Ref<SkillGradientSlot> GetGadgetSlot(FigureType type) const;
  // Returns all slots that aren't locked.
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
  // Returns all slots that aren't locked.
  const Map<EquipmentType, Ref<SkillGradientSlot>>& EquipmentSlots() const { return _armorSlots; }
  void ShowSelect(EquipmentType type);

 private:
  void AddSlot(EquipmentType type, const MainPack& main, const std::function<void(EquipmentType)>& select);
  void AddLock(EquipmentType type, int openLevel, const MainPack& main);

  FIELD(_slotTypes, List<EquipmentType>);
  Map<EquipmentType, Ref<SkillGradientSlot>> _armorSlots;
};

class JewelrySlotContainer : public SlotContainer {
 public:
  // `complete` is always empty. It exists only because the actions in HeroSheetActions have such a parameter.
  using ClickSlot = std::function<void(JewelrySlotType, std::function<void()> complete)>;
  COMPONENT(JewelrySlotContainer, SlotContainer);

  virtual void Init(const Ptr<MainPack>& main);
  // Sets what happens when the player taps a slot with a jewel.
  void SetClickSlot(ClickSlot action) { _clickSlotAction = std::move(action); }
  bool HasSlotType(JewelrySlotType type) const { return _slotTypes.has(type); }
  // Unlike the functions of the other containers, these two also return locked slots.
  Ref<SkillGradientSlot> GetSlot(JewelrySlotType type) const;  // null if HasSlotType() is false
  const Map<JewelrySlotType, Ref<SkillGradientSlot>>& JewelrySlots() const { return _jewelrySlots; }
  void ShowSelect(JewelrySlotType type);

 private:
  void FillSlot(GradientSlot& slot, JewelrySlotType type, const MainPack& main);

  FIELD(_slotTypes, List<JewelrySlotType>);
  Map<JewelrySlotType, Ref<SkillGradientSlot>> _jewelrySlots;
  ClickSlot _clickSlotAction;
};

// A slot for one jewel.
class JewelrySlot : public SkillGradientSlot {
 public:
  COMPONENT(JewelrySlot, SkillGradientSlot);
};
