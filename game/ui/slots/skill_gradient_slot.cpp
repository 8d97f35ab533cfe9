/*
 * Adds a type badge, effects and an eye button to the base slot. Selection, border effect and
 * charge effect pass through HasItem(), which is asked only at the moment of the call. So make the
 * slot filled or empty first, then switch these on.
 */
#include "game/ui/slots/skill_gradient_slot.h"

#include "engine/ui/ref_helpers.h"
#include "game/core/big_digit_format.h"
#include "game/ui/slots/slot_skill_icon.h"

DESCRIBE_COMPONENT(SkillGradientSlot);

namespace {
constexpr float chargedScale = 1.1f;
}

void SkillGradientSlot::Init() {
  ShowSkill(true);
  ShowButtonVisibility(false);
  Slot::Init();
}

// SetLock() also shows the empty switch, so the lock check matters for a template without that
// switch.
bool SkillGradientSlot::HasItem() const { return !IsEmpty() && !IsLock(); }

void SkillGradientSlot::SetSelect(bool state) { Slot::SetSelect(state && HasItem()); }

void SkillGradientSlot::SetSkill(FigureType type) {
  if (_figureSkill) _figureSkill->Set(type);
}
void SkillGradientSlot::SetSkill(EquipmentType type) {
  if (_figureSkill) _figureSkill->Set(type);
}
void SkillGradientSlot::SetSkill(JewelryType type) {
  if (_figureSkill) _figureSkill->Set(type);
}
void SkillGradientSlot::ShowSkill(bool state) { show(_figureSkill, state); }

bool SkillGradientSlot::IsBorderEffect() const { return isShown(_borderEffect); }
void SkillGradientSlot::ShowBorderEffect(bool state) { show(_borderEffect, state && HasItem()); }

void SkillGradientSlot::ShowChargeEffect(bool state) {
  bool isOn = state && HasItem();
  show(_chargeEffect, isOn);
  // Replaces any scale set earlier: the slot goes to 1.1, or back to exactly 1.
  SetScale(isOn ? chargedScale : 1);
}

void SkillGradientSlot::SetLockDarkenSwitch(bool state) { show(_lockDarkenSwitch, state); }

void SkillGradientSlot::SetDamage(uint64_t damage) { setText(_damageText, BigDigitFormat::Get(damage)); }

void SkillGradientSlot::SetVisibility(bool isItemVisible) {
  ShowButtonVisibility(!IsEmpty());
  show(_visOpenSwitch, isItemVisible);
  show(_visCloseSwitch, !isItemVisible);
}
void SkillGradientSlot::ShowButtonVisibility(bool state) { show(_visibilityButton, state); }
void SkillGradientSlot::SetClickVisibility(std::function<void()> action) {
  setClick(_visibilityButton, this, std::move(action));
}
