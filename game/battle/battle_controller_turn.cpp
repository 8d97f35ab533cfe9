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

// Locks the boosters, the gadgets and the rocket, so that the player can't begin another move. Called at the start
// of each move.
void BattleController::LockButtons() {
  _isPlayersMove = false;
  _isAnswerLost = false;  // becomes true if the server's answer to this move is lost
  ++_moveCount;

  _popup->HideTurn();
  _popup->BoosterButtonActive(false);
  _gadgetController->SetLock(true);
  _popup->ShowAidKitHint(false);
  LockAirstrike(true);
}

// Locks the board and all buttons.
void BattleController::LockInput() {
  LockButtons();
  _board->StopInput();
}

// Locks everything, and dims the board until the player can move again.
void BattleController::LockAndDim() {
  LockButtons();
  _board->OnGadget();
}

// Lets the player move again.
void BattleController::UnlockInput() {
  _isPlayersMove = true;

  _popup->ShowTurn(/*isFirst=*/_moveCount == 0);
  _popup->BoosterButtonActive(_battleData->IsUseBooster());
  _gadgetController->SetLock(false);
  LockAirstrike(false);

  // This call must be the last one. If no chain is possible, it shuffles the board, which locks everything again.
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

// Offers the booster "first aid" if the player may use a booster now, and if his fighter has little health.
void BattleController::OfferAidKit() { OfferAidKit(/*mayUseBooster=*/_battleData->IsUseBooster()); }

void BattleController::OfferAidKit(bool mayUseBooster) {
  if (!_isPlayersMove) return;

  bool isUseful = ::BattleMatch::CheckIndicatorAidKit(mayUseBooster, *_battleData->Player);
  if (isUseful) _popup->ShowAidKitHint(true);
}

// Called when the player has drawn a chain.
Task<> BattleController::OnChainDrawn(FigureChain figures) {
  return _unansweredMove ? RepeatUnansweredMove() : OnChainSended(figures);
}

// Sends a chain to the server, and plays the answer.
Task<> BattleController::OnChainSended(FigureChain figures) {
  LockButtons();  // the board has already locked itself
  ShowForceField(false);
  ShowLineThrough(figures);

  auto player = _battleMatch->Player();
  auto path = GameHelper::FromChainToString(figures);  // the cells, such as "0:0,1:0"
  auto types = GameHelper::ToFigureTypeArray(figures);
  co_await RaiseGlove(player);

  // The request runs while the figures fly, so that the player waits less.
  auto request = SendChain(make<BattleStepPost>(path));
  co_await CollectInGlove(player, _chainController, figures);
  auto answer = co_await request;

  bool isAccepted = answer && answer->valid;
  if (isAccepted) co_await PlayChain(answer, types);
  else UndoChain(answer, path, types);
}

// Shows the line through a chain until its figures fly. Without this, the line would disappear as soon as the
// player lifts his finger.
void BattleController::ShowLineThrough(const FigureChain& figures) {
  auto inDrawnOrder = figures | std::views::reverse;  // `figures` begins with the last one
  for (const auto& figure : inDrawnOrder) _board->AddPointToLine(figure->object().worldPosition());
}

// Called if the server has refused a chain, or if the request has failed. Lets the player draw another one. `path`
// contains the cells of the chain, and `figures` the types of its figures.
void BattleController::UndoChain(const Answer& answer, const Text& path, const List<FigureType>& figures) {
  if (!answer) RepeatLaterIfAnswerLost([this, path] { return RepeatChain(path); });

  bool hasOtherBoard = answer && !answer->invalid.empty();
  if (hasOtherBoard) ReplaceBoard(*answer, path, figures);
  CompleteCharge();  // shows the board as it was before the chain, and unlocks it
}

// Plays the answer to a chain. New figures fall while the fighters attack.
Task<> BattleController::PlayChain(Answer answer, List<FigureType> figures) {
  _report.AddChain(figures);
  answer->LineStep = true;
  TakeAnswer(answer);

  _boardPlayback->SetMaps(*answer);
  PrepareBoard(*answer, ColourOf(figures), static_cast<int>(figures.size()));
  _boardPlayback->Redraw();
  co_await StartSteps(answer);
}

// Stores the answer to a move, with the player's level and the charge of his gadgets.
void BattleController::TakeAnswer(const Answer& answer) {
  _lastData = answer;
  _mainData->profile->SetLevel(answer->new_level);
  _data->UpdateCharge(answer->gadgets_load);
  _gadgetController->SetLock(true);  // they are locked already, but this also shows their new charge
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

// Returns the colour of a chain, or `none` if it contains only bonus figures, which have no colour.
FigureType BattleController::ColourOf(const List<FigureType>& figures) const {
  auto hasColour = [this](FigureType figure) { return _board->IsChainFigure(figure); };
  auto firstColoured = std::ranges::find_if(figures, hasColour);
  return firstColoured == figures.end() ? FigureType::none : *firstColoured;
}

Task<BattleController::Answer> BattleController::SendChain(Ptr<BattleStepPost> chain) {
  return BattleStepSendServerData::Request(chain);
}

void BattleController::PrepareBoard(BattleStepPack& /*answer*/, FigureType colour, int length) {
  _board->SetAnomalyChainData(colour, length);
}

Task<> BattleController::RaiseGlove(const Fighter& fighter) { return fighter->ChargeStepStart(); }

// Lets the figures of a chain fly into the glove that the fighter has raised.
Task<> BattleController::CollectInGlove(Fighter fighter, Keep<ChainController> flight, FigureChain figures) {
  auto colour = ColourOf(GameHelper::ToFigureTypeArray(figures));
  auto count = static_cast<int>(figures.size());
  return all(fighter->ChargeStep(count), flight->OnChainSendedTask(figures, colour));
}

void BattleController::EndGloveGlow(const Fighter& fighter) { fighter->EndCharged(); }

// Called if the player's chain has failed. Shows the board and the gadgets' charge as they were before the chain,
// and lets him draw another one.
void BattleController::CompleteCharge() {
  EndGloveGlow(_battleMatch->Player());
  _popup->ResetChargetGadget();
  _battleData->Board->Reset();
  _board->CreateBoard();
  ShowForceField(true);
  UnlockInput();
}

// Called when the request for a move has failed. If the server got the request, but its answer was lost, the server
// has made the move, and its board differs from the player's. In this case, the player's next input calls
// `repeatMove`, which makes the two boards equal again.
void BattleController::RepeatLaterIfAnswerLost(std::function<Task<>()> repeatMove) {
  if (_isAnswerLost) _unansweredMove = std::move(repeatMove);
}

// Repeats the move to which the server's answer was lost. Ignores the input that the player has just made.
Task<> BattleController::RepeatUnansweredMove() {
  HideChainHits();

  // Clear `_unansweredMove` before the move is repeated. Otherwise, the repeated move would find it and call this
  // function again, without an end.
  auto repeatMove = std::exchange(_unansweredMove, nullptr);
  co_await repeatMove();
}

// Sends a chain again, because the server's answer to it was lost. First shows how the chain is drawn. Its figures
// are still on the board, because the player has made no other move since.
Task<> BattleController::RepeatChain(Text path) {
  LockInput();
  _board->ResetColors(/*punch=*/false);

  auto cells = GameHelper::FromStringToVector(path);
  auto figures = co_await _board->SelectedChainEnemy(cells);  // draws the chain as if the player were an opponent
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
    case hit_my: co_await PlayPlayerHit(action->hitStep); break;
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

Task<> BattleController::PlayPlayerHit(Ptr<HitStep> hit) {
  co_await _battleMatch->PlayerStep(hit);
  if (hit->isLast) EndPlayerAttack();
}

// Plays one hit of the opponent. The last hit also ends his attack, and the player can use boosters again.
Task<> BattleController::PlayEnemyHit(Answer answer, Ptr<HitStep> hit) {
  if (_anomalies->IsMutantsHit(*hit)) _anomalies->SetMutantAnomaly(*hit);
  co_await _battleMatch->EnemyStep(hit);
  if (!hit->isLast) co_return;

  EndEnemyAttack();
  co_await PlayPendingEndOfTurn(answer);
  AllowBoostersAgain();
}

// Called for an action that this kind of battle can't show. Skips the rest of the answer and ends the turn, so
// that the player can go on.
Task<BattleController::Playback> BattleController::EndAtUnknownAction(Answer answer, Step action) {
  logWarning("This battle can't play the action " + action->action);
  co_await _boardPlayback->UntilFiguresLand();
  EndAnswer(*answer);
  co_return Playback::isOver;
}

Task<> BattleController::PlayPendingEndOfTurn(Answer answer) { return _anomalies->EndStepAnomalyTask(answer); }

// Lets the player move again, and offers the rocket and first aid if he can use them now.
Task<> BattleController::AfterLastAction(Answer answer) {
  co_await PlayPendingEndOfTurn(answer);
  EndAnswer(*answer);

  // Offer the rocket after each chain. The offer stays hidden if the player has used all rockets of this battle.
  bool isAnswerToChain = answer->LineStep;
  if (isAnswerToChain && _battleMatch->HasAirstrike()) _popup->AirstrikeActive(true);

  // After a gadget, the opponent doesn't attack, so the player's fighter needs no first aid.
  if (!answer->isGadgetAttack) OfferAidKit();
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
  HideChainHits();
  _popup->EntTurnAction();  // tells the parts of the screen that the player's attack has ended
  HideLostHealth();
  EndGloveGlow(_battleMatch->Player());
}

void BattleController::EndEnemyAttack() { HideLostHealth(); }

// Begins a new count of the boosters that the player uses in one turn, because their number is limited.
void BattleController::AllowBoostersAgain() { _battleData->ResetBooster(); }

// Hides the number of hits that the player's chain makes.
void BattleController::HideChainHits() { _board->ShowChainHits({}); }

// Removes the pale part of the health bars, which shows how much health an attack has taken.
void BattleController::HideLostHealth() { _popup->ClearOverallBarHp(); }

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

// Lets the camera show both fighters again.
void BattleController::FocusOnBoth() { BattleCamera::Instance().cameraLockedToPlayer = false; }

// The player's fighter is knocked out, but an artifact or a buff lets him get up at once.
Task<> BattleController::Resurrect(Step action) {
  FocusOnPlayer();
  co_await _battleMatch->BattleResurectPlayerAsync();

  _popup->ShowHintPlayerResurect();
  FocusOnBoth();
  co_await _battleMatch->Revive(action);

  ResetCharactersSpeedAnimation();
  EndEnemyAttack();
  AllowBoostersAgain();
}

// Lets the player's fighter get up, and ends the turn.
Task<> BattleController::ResurrectAndEnd(Answer answer, Step action) {
  co_await Resurrect(action);
  EndAnswer(*answer);
}

// The player's fighter gets up after a defeat, because the player has paid for that.
Task<> BattleController::PlayRevive(Step action) {
  _popup->ShowExitButton(true);
  FocusOnBoth();
  _battleData->SetRevive(action->revive);
  co_await _battleMatch->Revive(action);

  _report.AddRevive();
  ResetCharactersSpeedAnimation();
  EndEnemyAttack();
  AllowBoostersAgain();
  EndSteps(/*endsTurn=*/true);
}
