// A slot that shows a gadget, a piece of equipment or a jewel. A badge on the slot shows the item's type. Functions
// for this badge have "Skill" in their names.
#pragma once
#include "game/ui/slots/gradient_slot.h"

class Button;
class SlotSkillIcon;

class SkillGradientSlot : public GradientSlot {
 public:
  COMPONENT(SkillGradientSlot, GradientSlot);

  void Init() override;
  void SetSelect(bool state) override;  // an empty or locked slot is never selected

  void SetSkill(FigureType type);
  void SetSkill(EquipmentType type);
  void SetSkill(JewelryType type);
  void SetSkill(JewelrySlotType type) { SetSkill(Enums::JewelrySlotToType(type)); }
  void ShowSkill(bool state);

  // Visual effects. An empty or locked slot shows neither the border effect nor the charge effect.
  void ShowBorderEffect(bool state);
  bool IsBorderEffect() const;
  void ShowChargeEffect(bool state);     // the slot shines and becomes a little larger
  void SetLockDarkenSwitch(bool state);  // darkens the slot

  // The slot can have a button with which the player hides the item on the hero. SetVisibility shows on the button
  // whether the item is visible.
  void SetVisibility(bool state);
  void ShowButtonVisibility(bool state);
  void SetClickVisibility(std::function<void()> action);

 protected:
  FIELD(_figureSkill, Ref<SlotSkillIcon>);
  FIELD(_borderEffect, Ref<SceneObject>);
  FIELD(_chargeEffect, Ref<SceneObject>);
  FIELD(_lockDarkenSwitch, Ref<SceneObject>);
  FIELD(_visOpenSwitch, Ref<SceneObject>);
  FIELD(_visCloseSwitch, Ref<SceneObject>);
  FIELD(_visibilityButton, Ref<Button>);
};
