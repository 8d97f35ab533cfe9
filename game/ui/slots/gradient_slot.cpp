/*
 * Colours the slot's background by rarity and shows the matching number of pips. The empty and
 * locked states hide both before the base class does its part.
 */
#include "game/ui/slots/gradient_slot.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/game_setting.h"

DESCRIBE_COMPONENT(GradientSlot);

namespace {
size_t PipCount(RarityType rarity) {
  switch (rarity) {
    case RarityType::common: return 1;
    case RarityType::rare: return 2;
    case RarityType::legendary: return 4;  // no rarity has three
    default: return 0;
  }
}
}  // namespace

void GradientSlot::SetGradient(const List<Color>& gradient) {
  if (gradient.empty() || !_startGradient) return;

  show(_startGradient, true);
  _startGradient->setColor(gradient.front());
  // With a single colour, the end of the gradient keeps the colour it had before.
  if (gradient.size() > 1) setColor(_endGradient, gradient.back());
}

void GradientSlot::SetRarity(RarityType rarity) {
  SetGradient(GameSetting::Colors().rarityGradient.Get(rarity));

  size_t visiblePips = PipCount(rarity);
  // For a rare item, pips 0 and 1 are shown and the later ones hidden.
  for (size_t i = 0; i < _pips.size(); ++i) show(_pips[i], i < visiblePips);
}

void GradientSlot::HideRarity() {
  show(_startGradient, false);
  show(_pips, false);
}

// Leaving the empty state brings back the background but not the pips; these return with the next
// SetRarity.
void GradientSlot::SetEmpty(bool state) {
  if (state) HideRarity();
  else show(_startGradient, true);
  Slot::SetEmpty(state);
}

void GradientSlot::SetLock() {
  HideRarity();
  Slot::SetLock();
}
