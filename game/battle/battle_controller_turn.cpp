// The functions of BattleController for one turn. The player's chain is sent to the server while its figures fly into
// the fighter's glove. Then the actions of the answer are played.
#include <ranges>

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

// Called at the start of each move, so that the player can't begin another one. Locks the boosters, the gadgets and
// the rocket, and hides the offer of first aid. The board isn't locked here: it locks itself when a chain is
// finished.
void BattleController::LockInput() {
  _isPlayersMove = false;
  _isAnswerLost = false;
  ++_moveCount;

  _popup->BoosterButtonActive(false);
  _gadgetController->SetLock(true);
  _popup->ShowAidKitHint(false);
  LockAirstrike(true);
}

// Lets the player move again.
void BattleController::UnlockInput() {
  _isPlayersMove = true;

  _popup->BoosterButtonActive(_battleData->IsUseBooster());
  _gadgetController->SetLock(false);
  LockAirstrike(false);

  // This must be the last call. If no chain is possible, the board is shuffled at once, which locks everything
  // again.
  _board->StartPlayerInput();
}

void BattleController::LockAirstrike(bool state) {
  if (_battleMatch->HasAirstrike()) _popup->AirstrikeLock(state);
}

// Shows or hides the net of the anomaly "force field", which the player's chain can't cross. The net appears at a new
// place each time.
void BattleController::ShowForceField(bool state) {
  if (_data->AnomalyType() == AnomalyType::force_field) _board->SetLockFieldRandom(state);
}

// Offers first aid if the player's fighter has little health. `mayUseBooster` is false if the player has already
// used all boosters that a turn allows.
void BattleController::OfferAidKit(bool mayUseBooster) {
  if (!_isPlayersMove) return;

  bool isUseful = ::BattleMatch::CheckIndicatorAidKit(mayUseBooster, *_battleData->Player);
  if (isUseful) _popup->ShowAidKitHint(true);
}

// Called when the player has drawn a chain. If the answer to his last move was lost, repeats that move instead.
Task<> BattleController::OnChainDrawn(FigureChain figures) {
  return _lostMove ? RepeatLostMove() : OnChainSended(figures);
}

// Sends a chain to the server, and plays the answer.
Task<> BattleController::OnChainSended(FigureChain figures) {
  LockInput();
  ShowForceField(false);  // until the player can draw again

  auto path = GameHelper::FromChainToString(figures);  // the cells, such as "0:0,1:0"
  auto types = GameHelper::ToFigureTypeArray(figures);

  // The line through the chain disappeared when the player lifted his finger. Show it again until the figures fly.
  // `figures` begins with the last figure, but the line must begin with the first one.
  for (const auto& figure : figures | std::views::reverse) _board->AddPointToLine(figure->object().worldPosition());

  auto player = _battleMatch->Player();
  co_await player->ChargeStepStart();  // he raises his glove, into which the figures will fly

  // The request runs while the figures fly, so that the player waits less.
  auto request = SendChain(make<BattleStepPost>(path));
  co_await Charge(player, _chainController, figures);
  auto answer = co_await request;

  bool isAccepted = answer && answer->valid;
  if (isAccepted) co_await PlayChain(answer, types);
  else UndoChain(answer, path, types);
}

// Called if the server has refused a chain, or if the request has failed. Lets the player draw another one. `path`
// contains the cells of the refused chain, and `figures` the types of its figures.
void BattleController::UndoChain(const Answer& answer, const Text& path, const List<FigureType>& figures) {
  bool hasOtherBoard = answer && !answer->invalid.empty();
  if (hasOtherBoard) ReplaceBoard(*answer, path, figures);
  if (!answer) KeepIfLost([this, path] { return RepeatChain(path); });
  CompleteCharge();
}

// Plays the answer to a chain. New figures fall while the fighters attack.
Task<> BattleController::PlayChain(Answer answer, List<FigureType> figures) {
  _report.AddChain(figures);
  _lastData = answer;
  _mainData->profile->SetLevel(answer->new_level);
  _data->UpdateCharge(answer->gadgets_load);
  _gadgetController->SetLock(true);  // also makes the screen show the new charge

  _boardPlayback->SetMaps(*answer);
  PrepareBoard(*answer, ColourOf(figures), static_cast<int>(figures.size()));
  _boardPlayback->Redraw();
  co_await StartSteps(answer);
}

// Called if the server has refused a chain because its board differs from the client's. Reports the difference, and
// then uses the server's board.
void BattleController::ReplaceBoard(const BattleStepPack& answer, const Text& path, const List<FigureType>& figures) {
  _battleData->map = _battleData->Board->Map();
  _battleData->map_ext = _battleData->Board->MapExt();
  DebugController::SendInvalidMap(_battleData, _lastData, answer.invalid, path, figures);
  BattleStepSendServerData::DebugMap(answer.invalid);
  _boardPlayback->SetMaps(answer.invalid, answer.ret_map_ext);
}

// Returns the colour of a chain. A bonus figure has no colour, so the first other figure decides.
FigureType BattleController::ColourOf(const List<FigureType>& figures) const {
  auto isColoured = [this](FigureType figure) { return _board->IsChainFigure(figure); };
  auto coloured = std::ranges::find_if(figures, isColoured);
  return coloured == figures.end() ? FigureType::none : *coloured;
}

Task<BattleController::Answer> BattleController::SendChain(Ptr<BattleStepPost> chain) {
  return BattleStepSendServerData::Request(chain);
}

void BattleController::PrepareBoard(BattleStepPack& answer, FigureType colour, int length) {
  answer.LineStep = true;
  _board->SetAnomalyChainData(colour, length);
}

// Lets the figures of a chain fly into the fighter's glove, while the fighter holds a pose.
Task<> BattleController::Charge(Fighter fighter, Keep<ChainController> flight, FigureChain figures) {
  auto colour = ColourOf(GameHelper::ToFigureTypeArray(figures));
  return all(fighter->ChargeStep(static_cast<int>(figures.size())), flight->OnChainSendedTask(figures, colour));
}

// Called if the server has refused a chain, or hasn't answered. Shows the board and the gadgets' charge as they
// were before the chain, and lets the player draw another one.
void BattleController::CompleteCharge() {
  _battleMatch->Player()->EndCharged();  // his glove stops glowing
  _popup->ResetChargetGadget();
  _battleData->Board->Reset();
  _board->CreateBoard();
  ShowForceField(true);
  UnlockInput();
}

// Called when a move has failed. Perhaps the server has made the move, and only its answer was lost. Then the
// server's board differs from the player's. So the player's next input calls `repeatMove`, which makes both boards
// equal again.
void BattleController::KeepIfLost(std::function<Task<>()> repeatMove) {
  if (_isAnswerLost) _lostMove = std::move(repeatMove);
}

// Called when the request for a gadget or the rocket has failed. Lets the player move again. If only the answer
// was lost, his next input calls `repeatMove`.
void BattleController::AbortMove(std::function<Task<>()> repeatMove) {
  KeepIfLost(std::move(repeatMove));
  UnlockInput();
}

// Sends the move again whose answer was lost. The input that the player has just made is ignored.
Task<> BattleController::RepeatLostMove() {
  _board->ShowChainHits({});  // if he has drawn a chain, the number of its hits is still visible

  // Clear `_lostMove` first, because the functions for moves check it, and would only repeat the move again.
  auto repeatMove = std::exchange(_lostMove, nullptr);
  co_await repeatMove();
}

// Draws the chain `path` again and sends it, because the answer to the first request was lost. The figures of the
// chain are still on the board, because the player has made no other move since.
Task<> BattleController::RepeatChain(Text path) {
  LockInput();
  _board->StopInput();
  _board->ResetColors(/*punch=*/false);
  auto figures = co_await _board->SelectedChainEnemy(GameHelper::FromStringToVector(path));
  co_await OnChainSended(figures);
}

// Plays the actions of an answer one after the other. Stops after an action that ends the turn, such as a victory.
Task<> BattleController::StartSteps(Answer answer) {
  while (auto action = answer->GetNext()) {
    auto playback = co_await PlayAction(answer, action);
    if (playback == Playback::isOver) co_return;
  }
  co_await AfterLastAction(answer);
}

// Plays one action of an answer, and returns when the next one can begin.
Task<BattleController::Playback> BattleController::PlayAction(Answer answer, Step action) {
  using enum ActionType;
  switch (action->ActionType()) {
    // Hits.
    case hit_my:
      co_await _battleMatch->PlayerStep(action->hitStep);
      if (action->hitStep->isLast) EndPlayerAttack();
      break;
    case hit_opp: co_await PlayEnemyHit(answer, action->hitStep); break;
    case turret:
      _anomalies->SetTurretAnomaly(*action);
      co_await _battleMatch->EnemyStep(action->hitStep);
      break;

    // Other changes of health.
    case radiation: co_await _battleMatch->AnomalyHitPlayer(action->HealthMy(), AnomalyType::radiation); break;
    case lava_damage: co_await _battleMatch->AnomalyHitPlayer(action->HealthMy(), AnomalyType::volcano); break;
    case ritual_knife: co_await _battleMatch->HitEnemy(action->HealthOpp()); break;
    case healing_potion: _battleMatch->HealPlayer(action->HealthMy()); break;

    // The bars of anomalies.
    case radia_bar: _popup->SetRadiation(action->radiation); break;
    case secsys_bar: _popup->SetSecurity(action->noise); break;
    case supermutant_bar: _popup->SetMutantBarValue(action->mutants); break;

    // Nothing to do: BattleAnomalies shows these actions at the start of the battle or after the turn.
    case anomaly:
    case artifact:
    case antigravity: break;

    // These actions end the turn. The remaining actions of the answer aren't played.
    case next_opp: co_await BeatOpponent(answer, action); co_return Playback::isOver;
    case you_lose: co_await Lose(answer); co_return Playback::isOver;
    case you_win: co_await Win(answer, action); co_return Playback::isOver;

    // After a knockout, the player's fighter gets up again: for `revive`, the player has paid, and for
    // `resurect_my`, he has an artifact or a buff.
    case revive: co_await PlayRevive(action); co_return Playback::isOver;
    case resurect_my: co_await ResurrectAndEnd(answer, action); co_return Playback::isOver;

    default: co_return co_await EndAtUnknownAction(answer, action);
  }
  co_return Playback::goesOn;
}

// Plays one hit of the opponent. The last hit also ends his attack, and the player can use boosters again.
Task<> BattleController::PlayEnemyHit(Answer answer, Ptr<HitStep> hit) {
  _anomalies->SetMutantAnomaly(*hit);  // does nothing unless an anomaly's mutant makes this hit
  co_await _battleMatch->EnemyStep(hit);
  if (!hit->isLast) co_return;

  EndEnemyAttack();
  co_await PlayEndOfTurn(answer);
  _battleData->ResetBooster();
}

// Called for an action that this kind of battle can't show. Skips the rest of the answer and ends the turn, so
// that the player can go on.
Task<BattleController::Playback> BattleController::EndAtUnknownAction(Answer answer, Step action) {
  logWarning("This battle can't play the action " + action->action);
  co_await _boardPlayback->EndUpdateBoardAsync();
  EndAnswer(*answer);
  co_return Playback::isOver;
}

Task<> BattleController::PlayEndOfTurn(Answer answer) { return _anomalies->EndStepAnomalyTask(answer); }

Task<> BattleController::AfterLastAction(Answer answer) {
  // If the opponent has attacked, PlayEnemyHit() has already played the end of the turn, and this call shows
  // nothing.
  co_await PlayEndOfTurn(answer);
  EndAnswer(*answer);

  // The player can fire the rocket once after each chain.
  bool isAnswerToChain = answer->LineStep;
  if (isAnswerToChain && _battleMatch->HasAirstrike()) _popup->AirstrikeActive(true);

  // After a gadget, the opponent doesn't attack, so the player's fighter needs no first aid.
  if (answer->isGadgetAttack) co_return;

  bool mayUseBooster = _battleData->IsUseBooster();
  OfferAidKit(mayUseBooster);
}

// Updates the coins, and lets the player move again. An attack with a gadget doesn't end his turn: he can still
// draw a chain of figures.
void BattleController::EndAnswer(const BattleStepPack& answer) {
  ChangeCoins(answer.coins);
  EndSteps(/*endsTurn=*/!answer.isGadgetAttack);
}

// Called when all actions of an answer have been played. Lets the player move again. With `endsTurn`, also hides the
// boosters that worked in this turn.
void BattleController::EndSteps(bool endsTurn) {
  _battleMatch->EndSteps();
  if (endsTurn) {
    ShowForceField(true);
    HideBoosters();
  }

  UnlockInput();
  BattleGuideController::Instance().AddStep();
  GuideController::Instance().OnTrigger(GuideTrigger::start_fight, /*complete=*/nullptr);
}

// Hides the badges and the effects of the boosters that worked in the last turn.
void BattleController::HideBoosters() {
  _popup->HideBoosterItems();
  _battleMatch->HideBoosterEffect();
}

void BattleController::EndPlayerAttack() {
  _board->ShowChainHits({});  // hides the number of his hits
  _popup->EntTurnAction();  // tells the parts of the screen that the player's attack has ended
  _popup->ClearOverallBarHp();
  _battleMatch->Player()->EndCharged();  // his glove stops glowing
}

// During an attack, the health bars show the lost health as a pale part. Removes this part.
void BattleController::EndEnemyAttack() { _popup->ClearOverallBarHp(); }

void BattleController::ResetCharactersSpeedAnimation() {
  _battleMatch->Player()->ResetSpeedAnimation();
  _battleMatch->Enemy()->ResetSpeedAnimation();
}

void BattleController::ChangeCoins(uint64_t total) {
  _mainData->SetResource(ResourceType::coins, total, CategoryType::none, ReasonType::none);
}

// Lets the camera show only the player's fighter. Called when he has won or has been knocked out.
void BattleController::FocusOnPlayer() {
  BattleCamera::Instance().cameraLockedToPlayer = true;
  _battleMatch->HideBoosterEffect();
}

// The player's fighter is knocked out, but an artifact or a buff lets him get up at once.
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

// Lets the player's fighter get up, and ends the turn.
Task<> BattleController::ResurrectAndEnd(Answer answer, Step action) {
  co_await Resurrect(action);
  EndAnswer(*answer);
}

// The player's fighter gets up after a defeat, because the player has paid for that.
Task<> BattleController::PlayRevive(Step action) {
  _popup->ShowExitButton(true);
  BattleCamera::Instance().cameraLockedToPlayer = false;
  _battleData->SetRevive(action->revive);
  co_await _battleMatch->Revive(action);

  _report.AddRevive();
  ResetCharactersSpeedAnimation();
  EndEnemyAttack();
  _battleData->ResetBooster();
  EndSteps(/*endsTurn=*/true);
}
