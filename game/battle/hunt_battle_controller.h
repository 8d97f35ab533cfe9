// A battle of the hunt, against one boss with tricks. His tricks and the player's buffs come as actions, each at its
// own moment of a turn: before the figures fall, after the player's last hit, after his own last blow.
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
  void AcceptChain(BattleStepPack& answer, FigureType, int) override { StartStepBuff(answer); }
  Task<Playback> PlayAction(Answer answer, Step action) override;
  Task<> EndOfActions(Answer answer) override;
  Task<> EndOfBlows(Answer answer) override { return EndStepBuffTask(answer); }

  Task<> StartBuffTask();
  void StartStepBuff(BattleStepPack& answer);
  Task<> StartEnemyBuffTask(Answer answer);
  Task<> EndStepBuffTask(Answer answer);

  Task<> PlayOwnHit(Answer answer, Step action);
  Task<> PlayBossHit(Answer answer, Step action);
  Task<> PlayBossBuff(Step action);
  Task<Playback> PlayOwnBuff(Answer answer, Step action);
  void ShowBossHitpoint();
  Task<> WinHunt(Answer answer);
  Task<> HuntPlayerWin(Answer answer);
};
