/*
 * Listens to the toggle on its own element, and applies the present state once so that the first
 * colour matches.
 */
#include "game/dev/toggle_ui.h"

#include "engine/ui/toggle.h"

DESCRIBE_COMPONENT(ToggleUI);

void ToggleUI::created() {
  auto toggle = get<Toggle>();
  if (!toggle) return;
  toggle->onChange.add(this, &ToggleUI::OnToggleChange);
  OnToggleChange(toggle->isOn());
}

void ToggleUI::OnToggleChange(bool state) { _background->setColor(state ? _activeColor : _defaultColor); }
