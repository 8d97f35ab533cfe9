/*
 * Setters and taps all end in change(), which stores the state, updates the shown parts and
 * switches off the rest of the group before it reports.
 */
#include "engine/ui/toggle.h"

#include "engine/ui/ref_helpers.h"

DESCRIBE_COMPONENT(ToggleGroup);
DESCRIBE_COMPONENT(Toggle);

Ref<Toggle> ToggleGroup::selected() const {
  for (const auto& toggle : object().all<Toggle>(/*alsoHidden=*/true))
    if (toggle->isOn()) return toggle;
  return {};
}

void Toggle::setOn(bool on) { change(on, /*isSilent=*/false); }
void Toggle::setSilently(bool on) { change(on, /*isSilent=*/true); }

// Switches the toggle on or off. With `isSilent`, doesn't call onChange.
void Toggle::change(bool on, bool isSilent) {
  if (isOn_ == on) return;

  isOn_ = on;
  updateParts();
  // The others report their change to off before this toggle reports that it is on. Their
  // change(false) skips this step, so the calls end there.
  if (on) switchOffOthers(isSilent);
  if (!isSilent) onChange(on);
}

void Toggle::switchOffOthers(bool isSilent) {
  auto group = object().above<ToggleGroup>();
  if (!group) return;

  for (const auto& toggle : group->object().all<Toggle>(/*alsoHidden=*/true))
    if (toggle != this) toggle->change(false, isSilent);
}

void Toggle::clicked(const Pointer&) {
  if (!interactable_) return;

  auto group = object().above<ToggleGroup>();
  // This holds back only taps: setOn(false) from code can still leave the group without a selected
  // toggle.
  bool mustStayOn = isOn_ && group && !group->mayBeEmpty();
  if (!mustStayOn) setOn(!isOn_);
}

void Toggle::updateParts() {
  show(shownOn_, isOn_);
  show(shownOff_, !isOn_);
}
