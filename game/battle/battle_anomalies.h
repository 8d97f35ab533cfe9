// Shows what anomalies and artifacts do in a battle. An anomaly is the special weather of a place
// on an event's map. An artifact is a rare item that helps the player. The server decides what both
// do, and sends this as actions.
//
//   co_await anomalies->InitAnomaly();                  // during the set-up
//   anomalies->InitArtifacts();
//   co_await anomalies->StartArtifactsTask();           // when the fighters have met
//   …
//   anomalies->SetMutantAnomaly(*hit);                  // in each turn: before a hit of the opponent
//   co_await anomalies->EndStepAnomalyTask(answer);     // in each turn: at its end
//
// To add an anomaly, add a row to the table in battle_anomalies.cpp, and one to the server's table in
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

// One row of the table: how an anomaly is shown.
struct Anomaly {
  // How the anomaly's actions are shown, either at the start of the battle or after a turn.
  struct Moment {
    Task<> (*show)(AnomalyScene scene, Ptr<BattleArr> action) = nullptr;  // null: nothing is shown
    // Only actions with this mode are shown; with `none`, all are shown. All anomalies share the enum SecSysMode,
    // although it is named after the security system.
    SecSysMode mode = SecSysMode::none;

    // Returns true if this action is shown.
    bool Takes(const BattleArr& action) const {
      bool hasMode = mode == SecSysMode::none || mode == action.SecSysMode();
      return show && hasMode;
    }
  };
  struct Effect {
    Template BoardSettings::* prefab;
    int count;
  };

  AnomalyType type;
  Moment atStart, afterTurn;
  List<Effect> effects;  // the effects that the board creates in advance, and how many of each

  static const Anomaly& Of(AnomalyType type);
  // Returns the row of AnomalyType::none for an action that belongs to no anomaly.
  static const Anomaly& Of(const BattleArr& action);
};

class BattleAnomalies : public Object {
 public:
  explicit BattleAnomalies(AnomalyScene scene) : _scene(std::move(scene)) {}

  Task<> InitAnomaly();
  void InitArtifacts();
  Task<> StartArtifactsTask();

  // Call these before an opponent's hit is played. In some anomalies a mutant or a turret attacks instead of the
  // opponent. These functions then set it as the weapon of the hit.
  void SetMutantAnomaly(HitStep& hit);
  void SetTurretAnomaly(BattleArr& action);

  // Shows what the anomaly does after a turn, and returns when all figures on the board have landed. A second
  // call for the same answer shows nothing.
  Task<> EndStepAnomalyTask(Ptr<BattleStepPack> answer);

 private:
  AnomalyScene _scene;
};
