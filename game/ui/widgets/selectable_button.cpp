/*
 * Sends the first state and each click through SetSwitch, which updates both objects before it
 * reports.
 */
#include "game/ui/widgets/selectable_button.h"

#include "engine/ui/ref_helpers.h"
#include "game/core/call.h"

DESCRIBE_COMPONENT(SelectableButton);

void SelectableButton::Init(bool isOn, std::function<void(bool)> switchAction) {
  // Stored first, because SetSwitch already calls it.
  _switchAction = std::move(switchAction);
  SetSwitch(isOn);
  setClick(_switchButton, this, [this] { SetSwitch(!_isOn); });
}

void SelectableButton::SetSwitch(bool isOn) {
  _isOn = isOn;
  show(_selectedOn, isOn);
  show(_selectedOff, !isOn);
  CallIfSet(_switchAction, isOn);
}
