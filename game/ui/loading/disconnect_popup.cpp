#include "game/ui/loading/disconnect_popup.h"

#include "engine/draw/label.h"
#include "game/config/text/json_localization.h"
#include "game/net/network_controller.h"

DESCRIBE_COMPONENT(DisconnectPopup);

void DisconnectPopup::activated() {
  // If the game hasn't loaded a language yet, the popup keeps the English texts of its template.
  bool hasTexts = !JsonLocalization::LanguageKey().empty();
  if (hasTexts) {
    headerText->setText(JsonLocalization::Localize("Popup.NoInternet.Header"));
    reviewText->setText(JsonLocalization::Localize("Popup.NoInternet.Text"));
  }

  _check.stop();
  _check = start(CheckConnection());
}

Task<> DisconnectPopup::CheckConnection() {
  while (NetworkController::IsDisconnected()) co_await seconds(_neworkCheckInterval);
  Close();
}
