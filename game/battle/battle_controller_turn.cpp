// One turn: the chain flies into the glove while the server is asked, then the answer's actions are played.
#include "game/battle/battle_anomalies.h"
#include "game/battle/battle_controller.h"
#include "game/battle/battle_requests.h"
#include "game/battle/board_playback.h"
#include "game/battle/gadgets/ability_controller.h"
#include "game/battle/match/battle_camera.h"
#include "game/battle/match/battle_match.h"
#include "game/battle/screen/battle_match_popup.h"
#include "game/board/chain/chain_controller.h"
#include "game/board/fighters/character_controller.h"
#include "game/board/fighters/hit_step.h"
#include "game/board/grid/board.h"
#include "game/player/main_pack.h"
#include "game/progress/guide/battle_guide_controller.h"
#include "game/progress/guide/guide_controller.h"
#include "game/services/debug_controller.h"

// The move is the battle's now: nothing that the player touches begins another one.
void BattleController::TakeInput() {
  _isPlayersMove = false;
  ++_moveCount;
  _popup->BoosterButtonActive(false);
  _gadgetController->SetLock(true);
  _popup->ShowAidKitHint(false);
  LockAirstrike(true);
}

// The board comes last: when it has no chain, it takes the move again at once for a shuffle.
void BattleController::ReturnInput() {
  _isPlayersMove = true;
  _popup->BoosterButtonActive(_battleData->IsUseBooster());
  _gadgetController->SetLock(false);
  LockAirstrike(false);
  _board->StartPlayerInput();
}

void BattleController::LockAirstrike(bool state) {
  if (_battleMatch->HasAirstrike()) _popup->AirstrikeLock(state);
}

void BattleController::ShowForceField(bool state) {
  if (_data->AnomalyType() == AnomalyType::force_field) _board->SetLockFieldRandom(state);
}

void BattleController::OfferAidKit(bool isUseBooster) {
  if (_isPlayersMove && ::BattleMatch::CheckIndicatorAidKit(isUseBooster, *_battleData->Player))
    _popup->ShowAidKitHint(true);
}

Task<> BattleController::OnChainSended(FigureChain figures) {
  TakeInput();
  ShowForceField(false);
  auto path = GameHelper::FromChainToString(figures);
  auto types = GameHelper::ToFigureTypeArray(figures);
  auto hero = _battleMatch->Player();
  co_await hero->ChargeStepStart();
  auto request = SendChain(make<BattleStepPost>(path));
  co_await Charge(hero, _chainController, figures);
  auto answer = co_await request;

  if (answer && !answer->valid && !answer->invalid.empty()) {
    _battleData->map = _battleData->Board->Map();
    _battleData->map_ext = _battleData->Board->MapExt();
    DebugController::SendInvalidMap(_battleData, _lastData, answer->invalid, path, types);
    BattleStepSendServerData::DebugMap(answer->invalid);
    _boardPlayback->SetMaps(answer->invalid, answer->ret_map_ext);
  }
  if (!answer || !answer->valid) co_return CompleteCharge();

  _report.AddChain(types);
  _lastData = answer;
  _mainData->profile->SetLevel(answer->new_level);
  _data->UpdateCharge(answer->gadgets_load);
  _gadgetController->SetLock(true);                        // shows the new charge
  _boardPlayback->SetMaps(*answer);
  AcceptChain(*answer, ColourOf(types), static_cast<int>(types.size()));
  _boardPlayback->Redraw();
  co_await StartSteps(answer);
}

// Of the first figure that isn't a Wild.
FigureType BattleController::ColourOf(const List<FigureType>& figures) const {
  auto plain = std::ranges::find_if(figures, [this](FigureType figure) { return _board->IsChainFigure(figure); });
  return plain == figures.end() ? FigureType::none : *plain;
}

Task<BattleController::Answer> BattleController::SendChain(Ptr<BattleStepPost> chain) {
  return BattleStepSendServerData::Request(chain);
}

void BattleController::AcceptChain(BattleStepPack& answer, FigureType colour, int length) {
  answer.LineStep = true;
  _board->SetAnomalyChainData(colour, length);
}

// He holds his pose while the figures fly into his glove.
Task<> BattleController::Charge(Fighter fighter, Keep<ChainController> flight, FigureChain figures) {
  auto colour = ColourOf(GameHelper::ToFigureTypeArray(figures));
  return all(fighter->ChargeStep(static_cast<int>(figures.size())), flight->OnChainSendedTask(figures, colour));
}

// The chain wasn't played: board and charge are as the server last had them, and the player draws again.
void BattleController::CompleteCharge() {
  _battleMatch->Player()->EndCharged();
  _popup->ResetChargetGadget();
  _battleData->Board->Reset();
  _board->CreateBoard();
  ShowForceField(true);
  ReturnInput();
}

Task<> BattleController::StartSteps(Answer answer) {
  while (auto action = answer->GetNext())
    if (co_await PlayAction(answer, action) == Playback::isOver) co_return;
  co_await EndOfActions(answer);
}

Task<BattleController::Playback> BattleController::PlayAction(Answer answer, Step action) {
  using enum ActionType;
  switch (action->ActionType()) {
    case hit_my:
      co_await _battleMatch->PlayerStep(action->hitStep);
      if (action->hitStep->isLast) EndPlayerAttack();
      break;
    case hit_opp: co_await PlayEnemyHit(answer, action->hitStep); break;
    case turret:
      _anomalies->SetTurretAnomaly(*action);
      co_await _battleMatch->EnemyStep(action->hitStep);
      break;
    case radiation: co_await _battleMatch->AnomalyHitPlayer(action->HealthMy(), AnomalyType::radiation); break;
    case lava_damage: co_await _battleMatch->AnomalyHitPlayer(action->HealthMy(), AnomalyType::volcano); break;
    case ritual_knife: co_await _battleMatch->HitEnemy(action->HealthOpp()); break;
    case healing_potion: _battleMatch->HealPlayer(action->HealthMy()); break;
    case radia_bar: _popup->SetRadiation(action->radiation); break;
    case secsys_bar: _popup->SetSecurity(action->noise); break;
    case supermutant_bar: _popup->SetMutantBarValue(action->mutants); break;
    case anomaly:
    case artifact:
    case antigravity: break;
    case next_opp: co_await BeatOpponent(answer, action); co_return Playback::isOver;
    case you_lose: co_await Lose(answer); co_return Playback::isOver;
    case you_win: co_await Win(answer, action); co_return Playback::isOver;
    case revive: co_await PlayRevive(action); co_return Playback::isOver;
    case resurect_my:
      co_await Resurrect(action);
      EndStep(*answer);
      co_return Playback::isOver;
    default: co_return co_await Unplayable(answer, action);
  }
  co_return Playback::goesOn;
}

Task<> BattleController::PlayEnemyHit(Answer answer, Ptr<HitStep> hit) {
  _anomalies->SetMutantAnomaly(*hit);
  co_await _battleMatch->EnemyStep(hit);
  if (!hit->isLast) co_return;
  EndEnemyAttack();
  co_await EndOfBlows(answer);
  _battleData->ResetBooster();
}

// An action that has no place in this kind of battle ends the step; those after it are not played.
Task<BattleController::Playback> BattleController::Unplayable(Answer answer, Step action) {
  logWarning("This battle can't play the action " + action->action);
  co_await _boardPlayback->EndUpdateBoardAsync();
  EndStep(*answer);
  co_return Playback::isOver;
}

Task<> BattleController::EndOfBlows(Answer answer) { return _anomalies->EndStepAnomalyTask(answer); }

Task<> BattleController::EndOfActions(Answer answer) {
  co_await EndOfBlows(answer);
  EndStep(*answer);
  if (answer->LineStep && _battleMatch->HasAirstrike()) _popup->AirstrikeActive(true);
  if (!answer->isGadgetAttack) OfferAidKit(_battleData->IsUseBooster());
}

// After a gadget the turn goes on: its boosters and its force field stay.
void BattleController::EndStep(const BattleStepPack& answer) {
  ChangeCoins(answer.coins);
  EndSteps(!answer.isGadgetAttack);
}

void BattleController::EndSteps(bool isPlayerAttack) {
  _battleMatch->EndSteps();
  if (isPlayerAttack) {
    ShowForceField(true);
    _popup->HideBoosterItems();
    _battleMatch->HideBoosterEffect();
  }
  ReturnInput();
  BattleGuideController::Instance().AddStep();
  GuideController::Instance().OnTrigger(GuideTrigger::start_fight, nullptr);
}

void BattleController::EndPlayerAttack() {
  _popup->EntTurnAction();
  _popup->ClearOverallBarHp();
  _battleMatch->Player()->EndCharged();
}

void BattleController::EndEnemyAttack() { _popup->ClearOverallBarHp(); }

void BattleController::ResetCharactersSpeedAnimation() {
  _battleMatch->Player()->ResetSpeedAnimation();
  _battleMatch->Enemy()->ResetSpeedAnimation();
}

void BattleController::ChangeCoins(uint64_t total) {
  _mainData->SetResource(ResourceType::coins, total, CategoryType::none, ReasonType::none);
}

// He has won, lost or fallen: the camera looks at him alone.
void BattleController::FocusOnPlayer() {
  BattleCamera::Instance().cameraLockedToPlayer = true;
  _battleMatch->HideBoosterEffect();
}

// He falls, and an artifact or a buff puts him back on his feet.
Task<> BattleController::Resurrect(Step action) {
  FocusOnPlayer();
  co_await _battleMatch->BattleResurectPlayerAsync();
  _popup->ShowHintPlayerResurect();
  BattleCamera::Instance().cameraLockedToPlayer = false;
  co_await _battleMatch->Revive(action);
  ResetCharactersSpeedAnimation();
  EndEnemyAttack();
  _battleData->ResetBooster();
}

// He gets up because the player has paid for it.
Task<> BattleController::PlayRevive(Step action) {
  _popup->ShowExitButton(true);
  BattleCamera::Instance().cameraLockedToPlayer = false;
  _battleData->SetRevive(action->revive);
  co_await _battleMatch->Revive(action);
  _report.AddRevive();
  ResetCharactersSpeedAnimation();
  EndEnemyAttack();
  _battleData->ResetBooster();
  EndSteps(true);
}
