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
constexpr int levelChanges[] = {1, -1, 10, -10, 50, -50};

void Ask(const Text& title, const Text& message, AdminPopup::Callback action) {
  auto question = PopupManager::Open<ConfirmPopup>();
  if (!question) return;
  question->InitFree(
      [question, action] {
        question->Close();
        CallIfSet(action);
      },
      "Reset");
  question->SetMessage(message);
  question->SetTitle(title);
}
}  // namespace

void AdminPopup::Init(Ptr<MainPack> main) {
  _main = main;
  _resetButton->onClick.set(this, [this] { OnClickReset(); });
  _resetOffersButton->onClick.set(this, [this] { OnClickResetOffers(); });
  _restartButton->onClick.set(this, [this] { CallIfSet(_restartAction); });
  AdsButton::Create(_testAdsButton, [] { Hint::Show("the ad has been viewed"); }, AdsManager::PlacementType::none);
  InitChangeLevel();
}

void AdminPopup::InitChangeLevel() {
  for (size_t i = 0; i < _levelButtons.size(); ++i)
    _levelButtons[i]->onClick.set(this, [this, change = levelChanges[i]] {
      if (_setLevelAction) _setLevelAction(change, WhileAlive(this, &AdminPopup::InitChangeLevel));
    });
  _levelText->setText(LocalizeKey::GetLevel(_main->profile->level));
}

void AdminPopup::OnClickReset() { Ask("Reset game", "Do reset the game?", _resetAction); }

void AdminPopup::OnClickResetOffers() { Ask("Reset offers", "Do reset the offers?", _resetOffersAction); }
