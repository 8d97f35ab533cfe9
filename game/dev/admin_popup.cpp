/*
 * Connects the buttons of a developer popup to its stored actions, and asks for confirmation
 * before either reset.
 */
#include "game/dev/admin_popup.h"

#include "engine/draw/label.h"
#include "game/config/localize_key.h"
#include "game/dev/dev_hooks.h"
#include "game/net/main_pack.h"

DESCRIBE_COMPONENT(AdminPopup);

namespace {
// Matched to _levelButtons by index, so the third button passes 10. There must be no more than six
// buttons.
constexpr int levelChanges[] = {1, -1, 10, -10, 50, -50};

void Call(const AdminPopup::Callback& action) {
  if (action) action();
}
}  // namespace

void AdminPopup::Init(Ptr<MainPack> main) {
  _main = main;
  _resetButton->onClick.set(this, [this] { OnClickReset(); });
  _resetOffersButton->onClick.set(this, [this] { OnClickResetOffers(); });
  _restartButton->onClick.set(this, [this] { Call(_restartAction); });
  devHooks.AdsButton(_testAdsButton, [] { devHooks.Hint("the ad has been viewed"); });
  InitChangeLevel();
}

void AdminPopup::InitChangeLevel() {
  for (size_t i = 0; i < _levelButtons.size(); ++i)
    _levelButtons[i]->onClick.set(this, [this, change = levelChanges[i]] {
      // The answer may come after the popup is gone, hence the Ref. Otherwise it refreshes the
      // level text.
      if (_setLevelAction) _setLevelAction(change, [self = Ref<AdminPopup>(this)] {
        if (self) self->InitChangeLevel();
      });
    });
  _levelText->setText(std::to_string(_main->profile->level) + LocalizeKey::LevelLabel());
}

void AdminPopup::OnClickReset() {
  // The dialog holds its own copy of the action, so it doesn't need this popup any more.
  devHooks.Confirm({.title = "Reset game", .message = "Do reset the game?", .button = "Reset"}, [action = _resetAction] { Call(action); });
}

void AdminPopup::OnClickResetOffers() {
  devHooks.Confirm({.title = "Reset offers", .message = "Do reset the offers?", .button = "Reset"}, [action = _resetOffersAction] { Call(action); });
}
