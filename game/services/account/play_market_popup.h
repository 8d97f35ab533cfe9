// The dialog that invites the player to sign in, so that the progress isn't lost with this device.
#pragma once
#include "game/services/account/play_market_row.h"
#include "game/ui/popups/popup.h"

class PlayMarketPopup : public Popup {
 public:
  using AccountAction = PlayMarketRow::AccountAction;
  COMPONENT(PlayMarketPopup, Popup);

  void Init(AccountAction connect, AccountAction disconnect);

 private:
  REQUIRED_FIELD(_row, Ref<PlayMarketRow>);
};
