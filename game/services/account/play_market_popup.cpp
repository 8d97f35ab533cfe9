/*
 * Hands both actions to the row, which runs them when its buttons are clicked.
 */
#include "game/services/account/play_market_popup.h"

DESCRIBE_COMPONENT(PlayMarketPopup);

void PlayMarketPopup::Init(AccountAction connect, AccountAction disconnect) {
  _row->Init();
  _row->SetClickConnect(std::move(connect));
  _row->SetClickDisconnect(std::move(disconnect));
}
