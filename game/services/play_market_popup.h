// Invites the player to sign in with his account, so that his progress outlives this phone.
#pragma once
#include <functional>

#include "game/shell/popup.h"

class PlayMarketPopup : public Popup {
 public:
  // What a button runs; it is given what brings the dialog up to date afterwards.
  using AccountAction = std::function<void(std::function<void()>)>;
  COMPONENT(PlayMarketPopup, Popup);
  void Init(const AccountAction& /*connect*/, const AccountAction& /*disconnect*/) {}
};
