/*
 * Connects the testers' buttons with the actions that the popup's owner has set. Both resets go
 * through a confirmation first, while a restart runs at once. A level change goes to the owner
 * together with a callback that runs InitChangeLevel() again.
 */
#include "game/settings/admin_popup.h"

#include "engine/draw/label.h"
#include "engine/ui/button.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/core/while_alive.h"
#include "game/player/main_pack.h"
#include "game/services/ads/ads_button.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(AdminPopup);

namespace {
constexpr int levelChanges[] = {1, -1, 10, -10, 50, -50};  // in the order of _levelButtons

// Asks the tester to confirm a reset, and then runs the action.
void ConfirmReset(const Text& title, const Text& message, AdminPopup::Callback action) {
  auto popup = PopupManager::Open<ConfirmPopup>();
  if (!popup) return;

  // Holds its own copy of the action, so setting another one later doesn't affect a dialog that is
  // already open.
  auto confirm = [popup, action] {
    popup->Close();
    CallIfSet(action);
  };
  popup->InitFree(confirm, "Reset");
  popup->SetMessage(message);
  popup->SetTitle(title);
}
}  // namespace

void AdminPopup::Init(Ptr<MainPack> main) {
  _main = main;
  // The handlers read the action members only when pressed, so the owner may call the SetClick
  // methods after Init().
  _resetButton->onClick.set(this, [this] { OnClickReset(); });
  _resetOffersButton->onClick.set(this, [this] { OnClickResetOffers(); });
  _restartButton->onClick.set(this, [this] { CallIfSet(_restartAction); });

  auto confirmAd = [] { Hint::Show("the ad has been viewed"); };
  AdsButton::Create(_testAdsButton, confirmAd, AdsManager::PlacementType::none);
  InitChangeLevel();
}

// Shows the level, and sets the buttons that change it. Runs again after each change.
void AdminPopup::InitChangeLevel() {
  // The index also reads levelChanges, so the list may hold at most six buttons. The third one, at
  // index 2, passes 10.
  for (size_t i = 0; i < _levelButtons.size(); ++i) {
    int change = levelChanges[i];
    _levelButtons[i]->onClick.set(this, [this, change] {
      if (_setLevelAction) _setLevelAction(change, WhileAlive(this, &AdminPopup::InitChangeLevel));
    });
  }
  // Reads the level from the shared state, so the owner must store the new level there before
  // calling `complete`.
  _levelText->setText(LocalizeKey::GetLevel(_main->profile->level));
}

void AdminPopup::OnClickReset() { ConfirmReset("Reset game", "Do reset the game?", _resetAction); }

void AdminPopup::OnClickResetOffers() { ConfirmReset("Reset offers", "Do reset the offers?", _resetOffersAction); }
