// The table of all anomalies: how each is shown. An anomaly is a peculiarity of a place on an event's map, such as
// a volcano, a mutant or a turret. BattleAnomalies and the board read the table:
//
//   const auto& start = Anomaly::Of(*action).atStart;
//   if (start.Takes(*action)) co_await start.show(scene, action);
//
// To add an anomaly, add a row to the table in anomaly_table.cpp, and one to the server's table in
// server/battle/anomalies.cpp.
#pragma once
#include "game/battle/battle_answers.h"
#include "game/config/assets/board_settings.h"

class AbilityController;
class BattleMatch;
class BattleMatchPopup;
class Board;
class BoardPlayback;
struct BattlePack;

// The parts of a battle that anomalies can change.
struct AnomalyScene {
  Ptr<BattlePack> pack;
  Ref<BattleMatch> match;
  Ref<BattleMatchPopup> popup;
  Ref<Board> board;
  Ref<BoardPlayback> playback;
  Ref<AbilityController> gadgets;
};

// One row of the table.
struct Anomaly {
  // Tells how the anomaly's actions are shown at one moment of the battle, for example after a turn.
  struct Moment {
    // Shows one action. If `show` is null, nothing is shown.
    Task<> (*show)(AnomalyScene scene, Ptr<BattleArr> action) = nullptr;
    // Each action has a mode. If `mode` isn't `none`, only the actions with the same mode are shown. The enum is
    // named after one of the anomalies, the security system, but all anomalies use it.
    SecSysMode mode = SecSysMode::none;

    // Returns true if `show` must be called for this action.
    bool Takes(const BattleArr& action) const {
      bool hasMode = mode == SecSysMode::none || mode == action.SecSysMode();
      return show && hasMode;
    }
  };
  // A visual effect, such as an explosion. The board creates `count` objects for it before the battle, so that it
  // starts without a delay.
  struct Effect {
    Template BoardSettings::* prefab;
    int count;
  };

  AnomalyType type;
  Moment atStart;    // for the actions at the start of the battle
  Moment afterTurn;  // for the actions after each turn
  List<Effect> effects;

  static const Anomaly& Of(AnomalyType type);
  // Returns the anomaly to which this action belongs. If it belongs to no anomaly, returns the one with the type
  // `none`, which shows nothing.
  static const Anomaly& Of(const BattleArr& action);
};
