#include "game/services/account/play_market_row.h"

#include "engine/ui/ref_helpers.h"
#include "game/core/while_alive.h"
#include "game/services/account/game_center.h"

DESCRIBE_COMPONENT(PlayMarketRow);

void PlayMarketRow::Init() {
  showSprite(_iconImage, GameCenter::IsIOS ? _gameCenterIcon : _marketIcon);
  SetConnectionsButton();
}

// Shows the button that connects the account or, if it is connected, the button that disconnects it.
void PlayMarketRow::SetConnectionsButton() {
  bool isSigned = GameCenter::IsSigned();
  show(_connectButton, !isSigned);
  show(_disconnectButton, isSigned);

  _connectButton->setInteractable(true);
  _disconnectButton->setInteractable(true);
  setClick(_connectButton, this, [this] { OnClick(_connectButton, _connectAction); });
  setClick(_disconnectButton, this, [this] { OnClick(_disconnectButton, _disconnectAction); });
}

// Disables the button while the action is running. The player can close the dialog in this time, so WhileAlive
// updates the row only if it still exists.
void PlayMarketRow::OnClick(const Ref<Button>& button, const AccountAction& action) {
  button->setInteractable(false);
  if (action) action(WhileAlive(this, &PlayMarketRow::SetConnectionsButton));
}
