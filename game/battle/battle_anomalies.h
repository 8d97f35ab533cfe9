// What the weather of an event's place and the player's artifacts do to a battle. The server sends it as actions; this knows
// when each is shown, and where: on the board, in the ring or on a bar.
#pragma once
#include "engine/task/task.h"

class AbilityController;
class BattleMatch;
class BattleMatchPopup;
class Board;
class BoardPlayback;
struct BattleArr;
struct BattlePack;
struct BattleStepPack;
struct HitStep;

class BattleAnomalies : public Object {
 public:
  struct Scene {
    Ptr<BattlePack> pack;
    Ref<BattleMatch> match;
    Ref<BattleMatchPopup> popup;
    Ref<Board> board;
    Ref<BoardPlayback> playback;
    Ref<AbilityController> gadgets;
  };
  explicit BattleAnomalies(Scene scene) : _scene(std::move(scene)) {}

  // What is in force from the start.
  void InitAnomaly();
  void InitArtifacts();
  Task<> StartArtifactsTask();                             // the mallet, once the fighters have met

  // Before a hit of the opponent's side: the giant crab or the potato cannon strikes in his place.
  void SetMutantAnomaly(HitStep& hit);
  void SetTurretAnomaly(BattleArr& action);

  // Plays what the answer holds for the end of its step, once. The board has settled afterwards.
  Task<> EndStepAnomalyTask(Ptr<BattleStepPack> answer);

 private:
  void InitTurretAnomaly();
  Task<> Play(Ptr<BattleArr> action);
  Task<> PlaySecuritySystem(Ptr<BattleArr> action);
  Task<> PlayDynamite(Ptr<BattleArr> action);

  Scene _scene;
};
