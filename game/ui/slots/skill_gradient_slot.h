// A slot that shows a gadget, a piece of equipment or a jewel. A badge tells the item's type. The names call it
// "skill".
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

  // Effects. An empty or locked slot never shows the first two.
  void ShowBorderEffect(bool state);
  bool IsBorderEffect() const;
  void ShowChargeEffect(bool state);     // the slot shines and becomes a little larger
  void SetLockDarkenSwitch(bool state);  // darkens the slot

  // The button with which the player decides whether the hero is drawn with the item. SetVisibility sets its icon.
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
