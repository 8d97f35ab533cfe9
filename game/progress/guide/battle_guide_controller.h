// Leads a new player through his first battles.
#pragma once
#include "engine/core/object.h"
#include "game/core/singleton.h"

class BattleController;
struct MainPack;

// LATER: the guide. Battles call all of these at their moments already.
class BattleGuideController : public Singleton<BattleGuideController> {
 public:
  void Initialization(BattleController* /*battle*/) {}
  void AddStep() {}                              // a step has been played, and the move is the player's again
  void WinBattle(const Ptr<MainPack>& /*main*/) {}
  void ExitBattle(const Ptr<MainPack>& /*main*/) {}
};
