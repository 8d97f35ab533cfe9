/*
 * Passes a press of the button on to whatever action SetClick stored last.
 */
#include "game/ui/popups/popup_close_button.h"

#include "engine/ui/button.h"
#include "game/core/call.h"

DESCRIBE_COMPONENT(PopupCloseButton);

void PopupCloseButton::created() {
  auto button = get<Button>();
  if (button) button->onClick.add(this, [this] { CallIfSet(_clickButtonAction); });
}
