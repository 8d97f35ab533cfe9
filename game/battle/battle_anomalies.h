// What the weather of an event's place and the player's artifacts do to a battle. The server sends it as actions; this
// knows when each is shown, and where: on the board, in the ring or on a bar.
//
// A new anomaly is a row of the table in the source file; the server has a table of its own
// (server/battle/anomalies.cpp).
#pragma once
#include "game/battle/battle_answers.h"
#include "game/config/assets/board_settings.h"

class AbilityController;
class BattleMatch;
class BattleMatchPopup;
class Board;
class BoardPlayback;
struct BattlePack;

// Where anomalies are shown.
struct AnomalyScene {
  Ptr<BattlePack> pack;
  Ref<BattleMatch> match;
  Ref<BattleMatchPopup> popup;
  Ref<Board> board;
  Ref<BoardPlayback> playback;
  Ref<AbilityController> gadgets;
};

struct Anomaly {
  // What the server's actions show at one moment of the battle.
  struct Moment {
    Task<> (*show)(AnomalyScene scene, Ptr<BattleArr> action) = nullptr;
    SecSysMode mode = SecSysMode::none;                    // only actions of this one; `none`: all of them

    bool Takes(const BattleArr& action) const {
      return show && (mode == SecSysMode::none || mode == action.SecSysMode());
    }
  };
  struct Effect {
    Template BoardSettings::* prefab;
    int count;
  };

  AnomalyType type;
  Moment atStart, afterTurn;
  List<Effect> effects;                                    // that the board has ready

  static const Anomaly& Of(AnomalyType type);
  static const Anomaly& Of(const BattleArr& action);       // the row of `none` for actions that belong to no anomaly
};

class BattleAnomalies : public Object {
 public:
  explicit BattleAnomalies(AnomalyScene scene) : _scene(std::move(scene)) {}

  // What is in force from the start.
  Task<> InitAnomaly();
  void InitArtifacts();
  Task<> StartArtifactsTask();                             // the mallet, once the fighters have met

  // Before a hit of the opponent's side: the giant crab or the potato cannon strikes in his place.
  void SetMutantAnomaly(HitStep& hit);
  void SetTurretAnomaly(BattleArr& action);

  // Plays what the answer holds for the end of its step, once. The board has settled afterwards.
  Task<> EndStepAnomalyTask(Ptr<BattleStepPack> answer);

 private:
  AnomalyScene _scene;
};
