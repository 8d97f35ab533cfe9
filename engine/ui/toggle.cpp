#include "engine/ui/toggle.h"

#include "engine/ui/ref_helpers.h"

DESCRIBE_COMPONENT(ToggleGroup);
DESCRIBE_COMPONENT(Toggle);

Ref<Toggle> ToggleGroup::selected() const {
  for (const auto& toggle : object().all<Toggle>(true))
    if (toggle->isOn()) return toggle;
  return {};
}

void Toggle::setOn(bool on) { change(on, false); }
void Toggle::setSilently(bool on) { change(on, true); }

void Toggle::change(bool on, bool silently) {
  if (isOn_ == on) return;
  isOn_ = on;
  show();
  if (auto group = on ? object().above<ToggleGroup>() : nullptr)
    for (const auto& other : group->object().all<Toggle>(true))
      if (other != this) other->change(false, silently);
  if (!silently) onChange(on);
}

void Toggle::clicked(const Pointer&) {
  if (!interactable_) return;
  auto group = object().above<ToggleGroup>();
  if (!isOn_ || !group || group->mayBeEmpty()) setOn(!isOn_);
}

void Toggle::show() {
  ::show(shownOn_, isOn_);
  ::show(shownOff_, !isOn_);
}
