// Runs a battle against another player's fighter, in the arena or in a duel. To start it, call the function of the
// base class BattleController. It needs the server's answer, a BattlePack, and returns when the battle begins:
//
//   co_await MainController::Instance().PvpBattleController().Initialization(answer);
//
// The player makes two moves, then the rival makes two moves, and so on. The server chooses the rival's moves, and
// sends them in its answer to the player's second move. The controller shows on the board how the rival draws each
// chain.
#pragma once
#include "game/battle/battle_controller.h"

class PVPBattleController : public BattleController {
 public:
  PVPBattleController();
  ~PVPBattleController() override;

 private:
  BattleType Mode() const override { return _battleData->BattleType; }
  void InitPopup() override;
  Task<> InitGadgetsTask(Fighter player, Fighter enemy, Handler handler) override;
  void CreateChainController(const Fighter& player, const Fighter& enemy) override;
  Task<> StartBattle() override;
  Task<Answer> SendChain(Ptr<BattleStepPost> chain) override;
  Task<Answer> SendGadget(Ptr<BattleGadgetPost> gadget) override;
  void PrepareBoard(BattleStepPack&, FigureType, int) override {}  // there are no anomalies or buffs
  Answer ToAnswer(const BattleBoosterPack& answer) const override;
  Task<Playback> PlayAction(Answer answer, Step action) override;
  Task<> AfterLastAction(Answer answer) override;
  void EndAnswer(const BattleStepPack& answer) override;
  void EventBattleResult() override;
  void Dispose() override;

  void GiveUp();

  // ---- Actions of an answer

  Task<> PlayOwnHit(Answer answer, Step action);
  Task<> PlayRivalHit(Answer answer, Step action);
  Task<> ShowEnemyCharge(Answer answer, int move);
  Task<> StepEnemyGadget(Answer answer, Step action);
  Task<> ResurrectRival(Step action);
  Task<> AnnounceRound(int cycle);
  void EndMove(int move);
  void CountChainForClock();
  void EndBooster(BoosterType type);

  // ---- The end of the battle

  Task<> WinPVP(Answer answer);
  Task<> LosePVP(Answer answer);
  Task<> ShowArenaWin(Answer answer);  // in the arena, after WinPVP
  Task<> ShowArenaLoss(Answer answer);
  bool IsArena() const { return Mode() == BattleType::pvp; }

  Keep<ChainController> _enemyChainController;
  Keep<AbilityController> _enemyGadgetController;
};
