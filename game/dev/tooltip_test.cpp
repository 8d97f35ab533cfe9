/*
 * Gives each listed button a click action that passes that button's object, with the shared
 * message and sprite.
 */
#include "game/dev/tooltip_test.h"

#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(TooltipTest);

void TooltipTest::started() {
  for (const auto& button : _buttons)
    button->onClick.set(this, [this, button] { Tooltip::Show(Ref<SceneObject>(button->object()), _message, _sprite); });
}
