// The table of all anomalies. It tells how each of them is shown. An anomaly is a special rule of some battles: there
// is a volcano, a mutant or a turret, for example. BattleAnomalies and Board read the table:
//
//   const auto& start = Anomaly::Of(*action).atStart;
//   if (start.AppliesTo(*action)) co_await start.show(scene, action);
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
  // The server sends what an anomaly does as a list of actions. A Moment tells how these are shown at one point of
  // the battle, for example after a turn.
  struct Moment {
    // Shows one action. If `show` is null, nothing is shown.
    Task<> (*show)(AnomalyScene scene, Ptr<BattleArr> action) = nullptr;
    // If `mode` is set, only the actions with the same mode are shown. (SecSysMode is named after the anomaly
    // "security system", but all anomalies use it.)
    SecSysMode mode = SecSysMode::none;

    // Returns true if `show` must be called for this action.
    bool AppliesTo(const BattleArr& action) const {
      bool hasMode = mode == SecSysMode::none || mode == action.SecSysMode();
      return show && hasMode;
    }
  };
  // A visual effect, such as an explosion. Before the battle, the board creates `count` objects for the effect, so
  // that it can start without a delay.
  struct Effect {
    Template BoardSettings::* prefab;
    int count;

    const Template& PrefabIn(const BoardSettings& settings) const { return settings.*prefab; }
  };

  AnomalyType type;
  Moment atStart;    // for the actions at the start of the battle
  Moment afterTurn;  // for the actions after each turn
  List<Effect> effects;

  static const Anomaly& Of(AnomalyType type);
  // Returns the anomaly of this action. If the action belongs to none, returns an Anomaly that shows nothing.
  static const Anomaly& Of(const BattleArr& action);
};
