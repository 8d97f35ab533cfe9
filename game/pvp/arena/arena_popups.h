// The windows of the arena that the main menu closes or opens by itself.
#pragma once
#include "game/pvp/arena/arena_answers.h"
#include "game/ui/popups/popup.h"

struct LastArenaSeason;
struct MainPack;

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
  void Init(const Ptr<BattleStepPack>& /*battle*/) {}
};

// LATER: the next two and the one above have no template yet; a battle goes on without a panel that can't open.
// After a fight that was won.
class ArenaWinPopup : public Popup {
 public:
  COMPONENT(ArenaWinPopup, Popup);
  std::function<void(const std::function<void()>& showNewRating)> clickBuyBoosterAction;
  void Init(const Ptr<BattleStepPack>& /*battle*/) {}
};

// The player has risen to this league.
class NewLeaguePopup : public Popup {
 public:
  COMPONENT(NewLeaguePopup, Popup);
  void Init(int /*league*/) {}
};

// A season is over: the league that was reached.
class EndLeagueSeasonPopup : public Popup {
 public:
  COMPONENT(EndLeagueSeasonPopup, Popup);
  void Init(const Ptr<LastArenaSeason>& /*season*/) {}
};
