#include "game/battle/hunt_battle_controller.h"

#include "game/awards/award_controler.h"
#include "game/battle/battle_anomalies.h"
#include "game/battle/battle_requests.h"
#include "game/battle/board_playback.h"
#include "game/battle/gadgets/ability_controller.h"
#include "game/battle/match/battle_match.h"
#include "game/battle/screen/battle_match_popup.h"
#include "game/board/fighters/hit_step.h"
#include "game/board/grid/board.h"
#include "game/config/app_settings.h"
#include "game/core/find.h"
#include "game/core/sound_manager.h"
#include "game/events/hunt/hunt_controller.h"

namespace {
constexpr double fullCounterShown = 0.5;  // seconds

// Empties the list, and returns the actions that it contained. So each of them is played only once, even if the
// same answer is played again.
List<Ptr<BattleArr>> TakeActions(List<Ptr<BattleArr>>& list) { return std::exchange(list, {}); }
}  // namespace

Task<> HuntBattleController::StartBattle() {
  _gadgetController->SetLock(true);
  co_await _battleMatch->StartBattleTask();
  co_await StartBuffTask();
  co_await _anomalies->StartArtifactsTask();
  UpdateLowHealthBuff();
  co_await UnlockBoardThenGadgets();
  _popup->ShowHuntRageMode(/*cycle=*/0, /*complete=*/nullptr);  // announces if all hits do more damage now
}

// Plays the player's buffs that work at the start of the battle.
Task<> HuntBattleController::StartBuffTask() {
  using enum PlayerBuffType;
  for (const auto& action : _data->battle_arr) {
    if (action->ActionType() != ActionType::my_buff) continue;

    // The buff soft_blocks_turn_destroy breaks blocks after each turn, and also now, before the first one.
    auto buff = action->PlayerBuffType();
    bool breaksBlocks = buff == soft_blocks_start_destroy || buff == soft_blocks_turn_destroy;
    if (breaksBlocks) {
      co_await _boardPlayback->BreakSoftBlocks(action);
    } else if (buff == start_with_shield) {
      SoundManager::PlaySound(AppSounds::BoosterShield);
      _battleMatch->ShowBoosterEffect(BoosterType::hunt_shield, /*state=*/true);  // EndShieldAfter() hides it
    }
  }
}

// ---- Requests

Task<> HuntBattleController::OnChainSended(FigureChain figures) {
  _board->DeleteMines(figures);
  return BattleController::OnChainSended(figures);
}

Task<BattleController::Answer> HuntBattleController::SendChain(Ptr<BattleStepPost> chain) {
  return BattleStepHuntSendServerData::Request(chain);
}

Task<BattleController::Answer> HuntBattleController::SendGadget(Ptr<BattleGadgetPost> gadget) {
  return BattleGadgetHuntSendServerData::Request(gadget);
}

// ---- Buffs that change the board

// Plays the buff with which the boss puts soft blocks on the board before new figures fall.
void HuntBattleController::StartStepBuff(BattleStepPack& answer) {
  auto actions = TakeActions(answer.BuffStartTurnBattleArr);
  for (const auto& action : actions) _board->CreateBossSoftBlock(action->GetPositionMap());
}

// Plays the buffs with which the boss changes the board before his attack.
Task<> HuntBattleController::StartEnemyBuffTask(Answer answer) {
  auto actions = TakeActions(answer->BuffStartBossBattleArr);
  for (const auto& action : actions) {
    co_await _boardPlayback->UntilFiguresLand();
    _boardPlayback->SetMaps(*action);

    switch (action->BossBuffType()) {
      case BossBuffType::boss_vortex: co_await _boardPlayback->Vortex(); break;
      case BossBuffType::boss_mine_field: co_await _board->SetMineBlockTask(action->GetPositionMap()); break;
      default:
        _board->ChangeBlock();  // shows the boss's new blocks
        co_await _boardPlayback->RedrawAndWait();
    }
  }
}

// Plays the player's buff that breaks soft blocks after each turn.
Task<> HuntBattleController::EndStepBuffTask(Answer answer) {
  co_await _boardPlayback->UntilFiguresLand();

  auto actions = TakeActions(answer->BuffEndTurnBattleArr);
  for (const auto& action : actions) co_await _boardPlayback->BreakSoftBlocks(action);
}

// ---- Actions

// Plays one action of an answer, and returns when the next one can begin.
Task<BattleController::Playback> HuntBattleController::PlayAction(Answer answer, Step action) {
  using enum ActionType;
  bool hasNewHealth = action->IsHealthMy();  // the server has sent the health of the player's fighter
  bool endsTurn = !answer->isGadgetAttack;   // after a gadget, the player can still draw a chain in this turn
  switch (action->ActionType()) {
    case none: break;
    case hit_my: co_await PlayOwnHit(answer, action); break;
    case hit_opp: co_await PlayBossHit(answer, action); break;
    case boss_buff: co_await PlayBossBuff(action); break;
    case my_buff: co_return co_await PlayOwnBuff(answer, action);
    case aidkit:
      if (hasNewHealth) _battleMatch->HealPlayer(action->HealthMy());
      break;
    case mine:  // a mine that the boss has put on the board explodes
      if (hasNewHealth) co_await _battleMatch->BuffHitPlayer(action->HealthMy(), BossBuffType::boss_mine_field);
      break;

    case next_opp: co_await NextBattle(action, endsTurn); co_return Playback::isOver;
    case you_win: co_await WinHunt(answer); co_return Playback::isOver;

    // These actions are played as in an ordinary battle.
    case you_lose:
    case revive:
    case resurect_my:
    case artifact:
    case ritual_knife:
    case healing_potion: co_return co_await BattleController::PlayAction(answer, action);
    default: co_return co_await EndAtUnknownAction(answer, action);
  }
  co_return Playback::goesOn;
}

// Plays one hit of the player. After his last hit, the boss prepares his attack.
Task<> HuntBattleController::PlayOwnHit(Answer answer, Step action) {
  auto hit = action->hitStep;
  co_await _battleMatch->PlayerStep(hit);

  int hitCount = action->HitCount;  // more than 1 for the figures X3, X5 and X9, which count as several hits
  bool isHitCounterFull = _popup->AddPlayerHits(hitCount);  // after some hits, the boss strikes back
  UpdateLowHealthBuff();
  if (!hit->isLast) co_return;

  EndPlayerAttack();
  if (hit->isKill) co_return;

  co_await StartEnemyBuffTask(answer);
  if (isHitCounterFull) co_await AnnounceStrikeBack();
}

// Some bosses strike back after a number of the player's hits. An icon counts these hits. This function shows the
// full icon for a moment, and then empties it. For a boss without this buff, it only makes a pause.
Task<> HuntBattleController::AnnounceStrikeBack() {
  co_await seconds(fullCounterShown);
  _popup->CheckHitsSerial();
}

// Plays one hit of the boss. After his last hit, ends his attack, and the boosters and buffs that were only for
// this turn.
Task<> HuntBattleController::PlayBossHit(Answer answer, Step action) {
  bool isCrushingHit = BeginCrushingHitIfDue();
  co_await _battleMatch->EnemyStep(action->hitStep);
  if (!action->hitStep->isLast) co_return;

  if (!isCrushingHit) _popup->AddBossTurn(1);  // after a crushing hit, the count begins with the next turn
  EndEnemyAttack();
  EndShieldAfter(/*round=*/answer->cycle);
  co_await EndStepBuffTask(answer);
  AllowBoostersAgain();
}

// Some bosses make a crushing hit after a number of turns. An icon counts these turns. If it is full, this function
// empties it and returns true.
bool HuntBattleController::BeginCrushingHitIfDue() { return _popup->CheckBossTurn(); }

// Hides the shield of the player's fighter after the last round for which he has it. He gets the shield by the buff
// start_with_shield.
void HuntBattleController::EndShieldAfter(int round) {
  int lastRoundWithShield = AppSettings::Global()->hunt_my_buff_start_with_shield;
  if (round == lastRoundWithShield) _battleMatch->ShowBoosterEffect(BoosterType::hunt_shield, /*state=*/false);
}

// Plays a buff of the boss that heals him or hurts the player's fighter.
Task<> HuntBattleController::PlayBossBuff(Step action) {
  using enum BossBuffType;
  auto buff = action->BossBuffType();

  bool healsBoss = buff == boss_turn_health_recovery || buff == boss_rage_health_recovery;
  if (healsBoss) _battleMatch->HealEnemy(action->HealthOpp());

  bool hasNewHealth = action->IsHealthMy();  // the server has sent the health of the player's fighter
  bool hurtsPlayer = buff == boss_poison_blocks && hasNewHealth;
  if (hurtsPlayer) co_await _battleMatch->BuffHitPlayer(action->HealthMy(), buff);
}

// Plays a buff of the player that heals his fighter, or lets the fighter get up after a knockout. A knockout ends
// the turn.
Task<BattleController::Playback> HuntBattleController::PlayOwnBuff(Answer answer, Step action) {
  using enum PlayerBuffType;
  auto buff = action->PlayerBuffType();

  bool isHealing = buff == rage_health_recovery || buff == health_before_turn;
  bool hasNewHealth = action->IsHealthMy();  // the server has sent the health after the healing
  if (isHealing && hasNewHealth) _battleMatch->HealPlayer(action->HealthMy());
  if (buff != resurect_once) co_return Playback::goesOn;

  co_await ResurrectAndEnd(answer, action);
  co_return Playback::isOver;
}

Task<> HuntBattleController::AfterLastAction(Answer answer) {
  co_await BattleController::AfterLastAction(answer);
  _popup->ShowHuntRageMode(answer->cycle, /*complete=*/nullptr);  // announces if all hits do more damage now
}

// Updates the icon of the buff boss_damage_low_health, with which the boss hits harder when he has little health.
void HuntBattleController::UpdateLowHealthBuff() {
  float percent = _battleData->Opponent()->HitpointPercent() * 100;
  _popup->SetBossHitpoint(static_cast<int>(std::nearbyint(percent)));
}

// ---- Victory

// Plays the victory over the boss, and then shows the awards.
Task<> HuntBattleController::WinHunt(Answer answer) {
  _report.StatStageFinish(_battleData->fight_idx, BattleResult::win);
  ShowKnockout();
  ChangeCoins(answer->coins);
  co_await _battleMatch->BattleWin();
  EventWinCoins(answer->coins);
  _report.AddAwards(/*atBattleEnd=*/answer->items, /*afterPanel=*/answer->awards);
  Leave([this, answer] { return HuntPlayerWin(answer); });
}

// Shows the awards, and then the boss's chest if there is one. The hunt has no victory panel.
Task<> HuntBattleController::HuntPlayerWin(Answer answer) {
  co_await TakeAwards(answer->awards, CategoryType::reward, ReasonType::battle_win);

  bool hasChest = FindFirst(answer->awards, &AwardItem::AwardType, AwardType::free_open) != nullptr;
  if (!hasChest) co_return;

  DisposeRing();
  CloseScreenForChests();
  co_await untilCalled([&](auto done) { HuntController::Instance().OpenChestPopupFromBattle(done); });
}
