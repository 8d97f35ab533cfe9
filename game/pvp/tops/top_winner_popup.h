// The player, or his clan, has won a place on a leaderboard.
#pragma once
#include "game/ui/popups/popup.h"

struct TopWin;

class TopWinnerPopup : public Popup {
 public:
  COMPONENT(TopWinnerPopup, Popup);
  void Init(const Ptr<TopWin>& /*win*/) {}
};
