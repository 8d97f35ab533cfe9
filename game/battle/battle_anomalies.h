// Shows what anomalies and artifacts do in a battle. An anomaly is a special rule of some battles: there is a
// volcano, a mutant or a turret, for example. An artifact is a rare item that helps the player. The server sends what
// both do as a list of actions.
//
//   co_await anomalies->InitAnomaly();                  // during the set-up, before the player sees the board
//   anomalies->InitArtifacts();
//   co_await anomalies->StartArtifactsTask();           // when the fighters have met, so that the player sees it
//   …
//   if (anomalies->IsMutantsHit(*hit))                  // in each turn: before a hit of the opponent
//     anomalies->SetMutantAnomaly(*hit);
//   if (action->ActionType() == ActionType::turret)     // in each turn: before the turret shoots
//     anomalies->SetTurretAnomaly(*action);
//   co_await anomalies->EndStepAnomalyTask(answer);     // in each turn: at its end
#pragma once
#include "game/battle/anomaly_table.h"

class BattleAnomalies : public Object {
 public:
  explicit BattleAnomalies(AnomalyScene scene) : _scene(std::move(scene)) {}

  Task<> InitAnomaly();
  void InitArtifacts();         // prepares the board for all artifacts
  Task<> StartArtifactsTask();  // plays the artifact "hammer", which breaks blocks of the board

  // In some anomalies, a mutant or a turret can attack instead of the opponent. Call these functions before the
  // attack is shown.
  bool IsMutantsHit(const HitStep& hit) const;
  void SetMutantAnomaly(HitStep& hit);       // lets the mutant make this hit
  void SetTurretAnomaly(BattleArr& action);  // creates `action.hitStep`, the hit of the turret

  // Shows what the anomaly does after a turn, and waits until all figures on the board have landed. A second call
  // for the same answer shows nothing.
  Task<> EndStepAnomalyTask(Ptr<BattleStepPack> answer);

 private:
  void ShowNewBlocks(const BattleArr& action);

  AnomalyScene _scene;
};
