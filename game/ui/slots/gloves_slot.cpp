/*
 * Fills a slot with the picture and rarity colours of a pair of gloves. Init sets neither stars
 * nor opacity, so a caller that reuses a slot sets these separately.
 */
#include "game/ui/slots/gloves_slot.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/ui/slots/slot_hooks.h"
#include "game/ui/slots/stars_level_pad.h"

DESCRIBE_COMPONENT(GlovesSlot);

void GlovesSlot::Init(Ptr<GlovesInfo> info) {
  GlovesData = info;
  SetRarity(info->GlovesType());
  // The picture comes from a hook; while the hook isn't set, the slot gets an empty sprite.
  Sprite icon = slotHooks.GlovesIcon ? slotHooks.GlovesIcon(info->keyword) : Sprite();
  SetIcon(icon);
}

void GlovesSlot::SetRarity(GlovesType type) {
  if (!_slotFrame || !_slotBg) return;

  // Event gloves share the colours of elite gloves.
  bool isElite = type == GlovesType::elite || type == GlovesType::event;
  _slotFrame->setColor(isElite ? _elitFrameColor : _defaultFrameColor);
  _slotBg->setColor(isElite ? _eliteBgColor : _defaultBgColor);
}

void GlovesSlot::SetLevel(int level) {
  if (_levelPad) _levelPad->SetLevel(level);
}

void GlovesSlot::SetNextLevel(int level) {
  if (_levelPad) _levelPad->SetNextLevel(level);
}

void GlovesSlot::HideStars(bool state) {
  if (_levelPad) _levelPad->Show(!state);
}

void GlovesSlot::SetOpacity(bool isUnavailable) {
  show(_opacitySwitch, isUnavailable);
  setColor(Icon(), isUnavailable ? _unavailableColor : Color{});
}

// No flag is stored: the answer is whether the switch that SetOpacity shows or hides is visible.
bool GlovesSlot::IsTransporent() const { return isShown(_opacitySwitch); }
