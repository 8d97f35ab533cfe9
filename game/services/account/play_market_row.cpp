#include "game/services/account/play_market_row.h"

#include "engine/ui/ref_helpers.h"
#include "game/core/while_alive.h"
#include "game/services/account/game_center.h"

DESCRIBE_COMPONENT(PlayMarketRow);

void PlayMarketRow::Init() {
  showSprite(_iconImage, GameCenter::IsIOS ? _gameCenterIcon : _marketIcon);
  SetConnectionsButton();
}

void PlayMarketRow::SetConnectionsButton() {
  bool isSigned = GameCenter::IsSigned();
  show(_connectButton, !isSigned);
  show(_disconnectButton, isSigned);
  const auto& shown = isSigned ? _disconnectButton : _connectButton;
  shown->setInteractable(true);
  setClick(shown, this, [this, shown, isSigned] { OnClick(shown, isSigned ? _disconnectAction : _connectAction); });
}

// The flow may outlive the row.
void PlayMarketRow::OnClick(const Ref<Button>& button, const AccountAction& action) {
  button->setInteractable(false);
  if (action) action(WhileAlive(this, &PlayMarketRow::SetConnectionsButton));
}
