#include "game/dev/tooltip_test.h"

#include "game/dev/dev_hooks.h"

DESCRIBE_COMPONENT(TooltipTest);

void TooltipTest::started() {
  for (const auto& button : _buttons)
    button->onClick.set(this, [this, button] { devHooks.Tooltip(button->object(), _message, _sprite); });
}
