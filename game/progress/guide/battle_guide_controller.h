// The part of the guide that helps a new player in his first battle: a hand draws a chain on the board, and the
// player can draw only this chain. This class counts the turns in every battle, but it shows nothing by itself.
// GuideController decides whether the player still needs help, and in which turns, and then calls
// ShowGuideArrow().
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

  // Call this at the beginning of each battle, and not only of the first one. It starts to count the turns from 1.
  void Initialization(BattleController* battle);
  // Call this after each attack of the player, also after one with a gadget. Counts the turn, and ends the help
  // that the guide has shown for it.
  void AddStep();
  int Step() const { return _step; }     // the number of the player's turn, from 1
  // Shows the player a chain of figures that he can draw. `complete` runs once, when he has drawn it. Returns
  // false if the board has no chain.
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
