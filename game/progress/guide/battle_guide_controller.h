// The guide in the player's first battle. It counts the player's turns. In some turns, it shows a hand that draws
// a chain on the board, and the player can draw only this chain.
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

  // Call this at the beginning of each battle.
  void Initialization(BattleController* battle);
  // Begins the player's next turn, and removes the chain that the guide has shown for the last one. Call this
  // after each attack of the player. An attack with a gadget counts as a turn, too.
  void AddStep();
  int Step() const { return _step; }     // the number of the player's turn, from 1
  // Shows a chain. `complete` runs once, when the player has drawn it. Returns false if the board has no chain.
  bool ShowGuideArrow(std::function<void()> complete);
  // Uses one booster of the type `battery`, which charges the gadgets.
  Task<> UseBoosterBattery();

  // BattleController calls these when the player has won or leaves a battle. They are empty, because the guide
  // has no steps for the end of a battle.
  void WinBattle(const Ptr<MainPack>& /*main*/) {}
  void ExitBattle(const Ptr<MainPack>& /*main*/) {}

 private:
  void AllowOnly(const FigureChain& chain);
  void ShowHand(const FigureChain& chain);
  void SendChain(FigureChain figures);
  void EndGuidedMove();
  void HideHelp();

  int _step = 0;
  Ref<BattleController> _battleController;
  Ref<Board> _board;
  Keep<GuideFigureSelectorController> _selectorController;
  std::function<void()> _completeArrowAction;
};
