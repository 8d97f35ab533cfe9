// The guide within a battle: counts the player's turns, and shows him a chain by leaving him no other, with a hand that
// traces it.
#pragma once
#include "game/board/grid/board.h"
#include "game/core/singleton.h"

class BattleController;
class GuideFigureSelectorController;
struct MainPack;

class BattleGuideController : public Singleton<BattleGuideController> {
 public:
  BattleGuideController();
  ~BattleGuideController() override;

  int Step = 0;  // 1 in the player's first turn

  void Initialization(BattleController* battle);
  // A step has been played, and the move is the player's again. A chain that he hasn't drawn is shown no longer.
  void AddStep();
  // `complete` runs once, when he sends a chain. False when there is no board, or no chain on it.
  bool ShowGuideArrow(std::function<void()> complete);
  Task<> UseBoosterBattery();

  // The guide has nothing to say at the end of a battle.
  void WinBattle(const Ptr<MainPack>& /*main*/) {}
  void ExitBattle(const Ptr<MainPack>& /*main*/) {}

 private:
  void SendChain(FigureChain figures);
  void EndGuidedMove();
  void EndHelp();

  Ref<BattleController> _battleController;
  Ref<Board> _board;
  Keep<GuideFigureSelectorController> _selectorController;
  std::function<void()> _completeArrowAction;
};
