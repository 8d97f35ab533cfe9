// Shows what anomalies and artifacts do in a battle. An anomaly is a peculiarity of a place on an event's map,
// such as a volcano, a mutant or a turret. An artifact is a rare item that helps the player. The server sends
// what both do as a list of actions.
//
//   co_await anomalies->InitAnomaly();                  // during the set-up, before the player sees the board
//   anomalies->InitArtifacts();
//   co_await anomalies->StartArtifactsTask();           // when the fighters have met, so that the player sees it
//   …
//   anomalies->SetMutantAnomaly(*hit);                  // in each turn: before a hit of the opponent
//   anomalies->SetTurretAnomaly(*action);               // in each turn: before the turret shoots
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

// Tells how one type of anomaly is shown. battle_anomalies.cpp contains a table of them.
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

class BattleAnomalies : public Object {
 public:
  explicit BattleAnomalies(AnomalyScene scene) : _scene(std::move(scene)) {}

  Task<> InitAnomaly();
  void InitArtifacts();         // prepares the board for all artifacts
  Task<> StartArtifactsTask();  // plays the artifact "hammer", which breaks blocks of the board

  // In some anomalies, a mutant or a turret can attack instead of the opponent. Call these two functions before
  // the hit is shown.
  void SetMutantAnomaly(HitStep& hit);       // lets the mutant make the hit, but only if the hit belongs to him
  void SetTurretAnomaly(BattleArr& action);  // creates the hit of the turret, which the action lacks

  // Shows what the anomaly does after a turn, and returns when all figures on the board have landed. A second
  // call for the same answer shows nothing.
  Task<> EndStepAnomalyTask(Ptr<BattleStepPack> answer);

 private:
  AnomalyScene _scene;
};
