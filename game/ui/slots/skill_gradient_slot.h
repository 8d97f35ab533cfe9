// The slot of a gadget, a piece of equipment or a jewel, with the badge of its kind.
#pragma once
#include "game/ui/slots/gradient_slot.h"

class Button;
class SlotSkillIcon;

class SkillGradientSlot : public GradientSlot {
 public:
  COMPONENT(SkillGradientSlot, GradientSlot);

  void Init() override;
  void SetSelect(bool state) override;                     // never an empty or locked one

  void SetSkill(FigureType type);
  void SetSkill(EquipmentType type);
  void SetSkill(JewelryType type);
  void SetSkill(JewelrySlotType type) { SetSkill(Enums::JewelrySlotToType(type)); }
  void ShowSkill(bool state);

  bool IsBorderEffect() const;
  void ShowBorderEffect(bool state);
  void ShowChargeEffect(bool state);                       // larger while it shines
  void SetLockDarkenSwitch(bool state);

  // The eye: whether others see the item on the hero.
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
