// The windows of the arena that the main menu closes or opens by itself.
#pragma once
#include "game/pvp/arena/arena_answers.h"
#include "game/ui/popups/popup.h"

struct LastArenaSeason;

class ArenaPopup : public Popup {
 public:
  COMPONENT(ArenaPopup, Popup);
};

// Before a fight.
class ArenaStartBattlePopup : public Popup {
 public:
  COMPONENT(ArenaStartBattlePopup, Popup);
};

// After a fight that was lost or left.
class ArenaLosePopup : public Popup {
 public:
  COMPONENT(ArenaLosePopup, Popup);
  void Init(const LastBattleLose& /*battle*/) {}
};

// A season is over: the league that was reached.
class EndLeagueSeasonPopup : public Popup {
 public:
  COMPONENT(EndLeagueSeasonPopup, Popup);
  void Init(const Ptr<LastArenaSeason>& /*season*/) {}
};
