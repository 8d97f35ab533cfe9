// The dialog that asks the player to sign in, so that he can continue on another device if he loses this one.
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
