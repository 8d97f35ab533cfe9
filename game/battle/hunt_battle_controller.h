// Runs a battle of the hunt, against one boss. To start it, call the function of the base class BattleController.
// It needs the server's answer, a BattlePack, and returns when the battle begins:
//
//   co_await MainController::Instance().HuntBattleController().Initialization(answer);
//
// The boss has buffs (BossBuffType), and so has the player (PlayerBuffType). The server's answer to a turn contains
// what the buffs do. Some buffs change the board. They are played at three points of the turn, and the answer has a
// list for each of these:
//
//   before new figures fall       StartStepBuff plays BuffStartTurnBattleArr
//   after the player's last hit   StartEnemyBuffTask plays BuffStartBossBattleArr
//   after the boss's last hit     EndStepBuffTask plays BuffEndTurnBattleArr
#pragma once
#include "game/battle/battle_controller.h"

class HuntBattleController : public BattleController {
 private:
  BattleType Mode() const override { return BattleType::hunt; }
  Task<> InitGadgetsTask(Fighter player, Fighter /*enemy*/, Handler handler) override {
    return InitOwnGadgets(player, handler);
  }
  Task<> StartBattle() override;
  Task<> OnChainSended(FigureChain figures) override;
  Task<Answer> SendChain(Ptr<BattleStepPost> chain) override;
  Task<Answer> SendGadget(Ptr<BattleGadgetPost> gadget) override;
  void PrepareBoard(BattleStepPack& answer, FigureType /*colour*/, int /*length*/) override { StartStepBuff(answer); }
  Task<Playback> PlayAction(Answer answer, Step action) override;
  Task<> AfterLastAction(Answer answer) override;
  Task<> PlayPendingEndOfTurn(Answer answer) override { return EndStepBuffTask(answer); }

  // ---- Buffs that change the board or give the player a shield

  Task<> StartBuffTask();  // when the battle begins
  void StartStepBuff(BattleStepPack& answer);
  Task<> StartEnemyBuffTask(Answer answer);
  Task<> EndStepBuffTask(Answer answer);

  // ---- Actions of an answer

  Task<> PlayOwnHit(Answer answer, Step action);
  Task<> AnnounceStrikeBack();
  Task<> PlayBossHit(Answer answer, Step action);
  bool BeginCrushingHitIfDue();
  void EndShieldAfter(int round);
  Task<> PlayBossBuff(Step action);
  Task<Playback> PlayOwnBuff(Answer answer, Step action);
  void UpdateLowHealthBuff();

  // ---- Victory

  Task<> WinHunt(Answer answer);        // ends the fight
  Task<> HuntPlayerWin(Answer answer);  // then shows the awards and the boss's chest
};
