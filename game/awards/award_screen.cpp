#include "game/awards/award_screen.h"

#include "engine/ui/parts.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(AwardScreen);

Task<> AwardScreen::SetContinueButton(Ref<SquareButtons> button, std::function<void()> action) {
  show(_tapToContinue, false);
  if (_tapBlockTime > 0) co_await seconds(_tapBlockTime);
  show(_tapToContinue, true);
  SquareButtonstExtensions::SetClickDown(button, [this, button, action] {
    button->ClickDown({});                 // further taps in this frame do nothing
    Close();
    if (action) action();
  });
}
