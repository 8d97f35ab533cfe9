// A slot that shows a gadget, a piece of equipment or a jewel. The code that uses the slot sets its icon, its
// rarity and the badge with the item's type.
#pragma once
#include "game/ui/slots/gradient_slot.h"

class Button;
class Label;
class SlotSkillIcon;

class SkillGradientSlot : public GradientSlot {
 public:
  COMPONENT(SkillGradientSlot, GradientSlot);

  void Init() override;
  void SetSelect(bool state) override;  // an empty or locked slot is never selected

  // These functions change the badge that shows the type of the item, such as "helmet". They call the badge
  // "skill".
  void SetSkill(FigureType type);
  void SetSkill(EquipmentType type);
  void SetSkill(JewelryType type);
  void SetSkill(JewelrySlotType type) { SetSkill(Enums::JewelrySlotToType(type)); }
  void ShowSkill(bool state);

  // These functions switch visual effects on and off. An empty or locked slot shows neither the border effect nor
  // the charge effect.
  void ShowBorderEffect(bool state);
  bool IsBorderEffect() const;
  void ShowChargeEffect(bool state);     // the slot shines and becomes a little larger
  void SetLockDarkenSwitch(bool state);  // darkens the slot
  void SetDamage(uint64_t damage);       // shown while the border effect is on

  // These functions are for the button with which the player hides the item on the hero.
  void ShowButtonVisibility(bool state);                  // shows or hides the button itself
  void SetClickVisibility(std::function<void()> action);
  // Shows an open or a closed eye on the button. If the slot is empty, hides the button.
  void SetVisibility(bool isItemVisible);

 protected:
  FIELD(_figureSkill, Ref<SlotSkillIcon>);
  FIELD(_borderEffect, Ref<SceneObject>);
  FIELD(_chargeEffect, Ref<SceneObject>);
  FIELD(_lockDarkenSwitch, Ref<SceneObject>);
  FIELD(_damageText, Ref<Label>);
  FIELD(_visOpenSwitch, Ref<SceneObject>);
  FIELD(_visCloseSwitch, List<Ref<SceneObject>>);
  FIELD(_visibilityButton, Ref<Button>);

 private:
  bool HasItem() const;
};
