// Runs a battle of the hunt, against one boss. It is used like BattleController.
//
// The boss has buffs (BossBuffType), and so has the player (PlayerBuffType). The server's answer to a turn
// contains their effects as actions. Buffs that change the board are played at a fixed point of the turn, so
// BattleStepPack::Init puts them into three lists:
//
//   BuffStartTurnBattleArr    StartStepBuff         before new figures fall
//   BuffStartBossBattleArr    StartEnemyBuffTask    after the player's last hit
//   BuffEndTurnBattleArr      EndStepBuffTask       after the boss's last hit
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
  Task<> PlayEndOfTurn(Answer answer) override { return EndStepBuffTask(answer); }

  Task<> StartBuffTask();
  void StartStepBuff(BattleStepPack& answer);
  Task<> StartEnemyBuffTask(Answer answer);
  Task<> EndStepBuffTask(Answer answer);

  Task<> PlayOwnHit(Answer answer, Step action);
  Task<> AnnouncePayback();
  Task<> PlayBossHit(Answer answer, Step action);
  bool TakeCrushingHit();
  void EndShieldAfter(int round);
  Task<> PlayBossBuff(Step action);
  Task<Playback> PlayOwnBuff(Answer answer, Step action);
  void ShowBossHitpoint();
  Task<> WinHunt(Answer answer);
  Task<> HuntPlayerWin(Answer answer);
};
