// Shows what anomalies and artifacts do in a battle. An anomaly is the special weather of a place on an event's map.
// The server decides what it does, and sends this as actions.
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
  // How the actions of one moment of the battle are shown.
  struct Moment {
    Task<> (*show)(AnomalyScene scene, Ptr<BattleArr> action) = nullptr;  // null: nothing is shown
    SecSysMode mode = SecSysMode::none;  // shows only actions with this mode; `none`: all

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

  // These show what works from the start of the battle. The first two run during the set-up, and the third when the
  // fighters have met.
  Task<> InitAnomaly();
  void InitArtifacts();
  Task<> StartArtifactsTask();

  // These run before an opponent's hit is played. If the mutant or the turret of an anomaly strikes instead of the
  // opponent, they add it to the hit.
  void SetMutantAnomaly(HitStep& hit);
  void SetTurretAnomaly(BattleArr& action);

  // Plays the answer's actions for the end of the turn. A second call for the same answer plays nothing. Returns
  // when all figures on the board have landed.
  Task<> EndStepAnomalyTask(Ptr<BattleStepPack> answer);

 private:
  AnomalyScene _scene;
};
