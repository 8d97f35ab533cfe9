#include "game/awards/award_screen.h"

#include "engine/ui/parts.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(AwardScreen);

Map<AwardType, AwardScreen::Opener>& AwardScreen::Screens() {
  static Map<AwardType, Opener> screens;
  return screens;
}

Ref<AwardScreen> AwardScreen::Open(AwardType type) {
  auto found = Screens().find(type);
  return found == Screens().end() ? nullptr : found->second();
}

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
