#include "game/battle/pvp_battle_controller.h"

#include "game/battle/battle_anomalies.h"
#include "game/battle/battle_requests.h"
#include "game/battle/board_playback.h"
#include "game/battle/gadgets/ability_controller.h"
#include "game/battle/match/battle_match.h"
#include "game/battle/screen/battle_match_popup.h"
#include "game/board/chain/chain_controller.h"
#include "game/board/fighters/character_controller.h"
#include "game/board/fighters/hit_step.h"
#include "game/board/grid/board.h"
#include "game/core/next_after.h"
#include "game/core/sound_manager.h"
#include "game/hero/items/item_controller.h"
#include "game/player/main_server_data.h"
#include "game/pvp/arena/arena_controller.h"
#include "game/pvp/arena/arena_result_popups.h"
#include "game/pvp/arena/arena_server_data.h"
#include "game/pvp/duels/duels_controller.h"
#include "game/shell/main_controller.h"
#include "game/shop/resources/buy_popups.h"
#include "game/ui/popups/popup_manager.h"

namespace {
constexpr int firstMove = 1, secondMove = 2;
constexpr const char* keepMarks = "";  // with this text, the marks on the figures, such as mines, stay as they are

// Called at each attack of the rival. Returns true if the attack begins a new move, which must be announced. A move
// can consist of two attacks, by a gadget and by a chain.
bool BeginRivalMove(BattleStepPack& answer, int move) {
  bool isNew = answer.ShowedEnemyTurn != move;
  answer.ShowedEnemyTurn = move;
  return isNew;
}

void CountArenaVictory() { ArenaController::SetArenaWin(ArenaController::ArenaWin() + 1); }
void CountArenaDefeat() { ArenaController::SetArenaLose(ArenaController::ArenaLose() + 1); }

// Buys a booster that raises the rating for a victory. Returns the server's answer, or null if the purchase has
// failed.
Task<Ptr<ArenaBuyRatingBoosterPack>> BuyRatingBooster() {
  using BuyRequest = ArenaBuyRatingBoosterSendServerData;
  BuyRequest::Clear();  // removes the answer to an earlier purchase
  co_await ArenaController::OnClickBuyRatinBooster(/*inBattle=*/true, /*complete=*/nullptr);
  co_return BuyRequest::GetReceive();
}

// Buys the booster for this victory, and shows the rating that the player has now.
Task<> RaiseRating(Ptr<BattleStepPack> victory, std::function<void()> showNewRating) {
  auto purchase = co_await BuyRatingBooster();
  if (!purchase) co_return;

  victory->SetFromArenaBuyRating(*purchase);
  PopupManager::Close<BuyRatigBoosterPopup>();
  showNewRating();
}

// Offers the player a booster that raises the rating for his victory. If he buys the booster, calls
// `showNewRating`.
void OfferRatingBooster(const Ptr<BattleStepPack>& victory, const std::function<void()>& showNewRating) {
  auto offer = PopupManager::Open<BuyRatigBoosterPopup>();
  if (offer) offer->Init(MainServerData::Own(), [=] { run(RaiseRating(victory, showNewRating)); });
}

Task<> ShowVictoryPanel(Ptr<BattleStepPack> victory) {
  auto panel = PopupManager::Open<ArenaWinPopup>();
  if (!panel) co_return;

  panel->Init(victory);
  panel->SetClickBuyBooster(
      [victory](const std::function<void()>& showNewRating) { OfferRatingBooster(victory, showNewRating); });
  co_await panel->CloseTask();
}

Task<> ShowNewLeague(int league) {
  auto panel = PopupManager::Open<NewLeaguePopup>();
  if (!panel) co_return;
  panel->Init(league);
  co_await panel->CloseTask();
}
}  // namespace

PVPBattleController::PVPBattleController() = default;
PVPBattleController::~PVPBattleController() = default;

// ---- Setting up

void PVPBattleController::InitPopup() {
  BattleController::InitPopup();
  _popup->SetClickExit([this] { GiveUp(); });
}

// Called when the player leaves the battle by its exit button. In the arena, he loses the battle by this, and the
// menu tells him so.
void PVPBattleController::GiveUp() {
  bool isLost = IsArena() && Result() != BattleResult::win;
  if (isLost) MainController::Instance().OpenMain = MainController::OpenMainType::arenaLose;

  Leave(/*lastScreens=*/[this] {
    CloseScreen();
    return ShowItems();
  });
}

void PVPBattleController::CreateChainController(const Fighter& player, const Fighter& enemy) {
  BattleController::CreateChainController(player, enemy);
  _enemyChainController = NewChainController(enemy);
}

Task<> PVPBattleController::InitGadgetsTask(Fighter player, Fighter enemy, Handler handler) {
  co_await all(InitOwnGadgets(player, handler),
               ItemController::InitGadgetsTask(_data->gadgets_opp, /*isInit=*/true, _cancellationToken, handler));
  _enemyGadgetController = makeObject<AbilityController>();
  _enemyGadgetController->Initialize(_data->gadgets_opp, enemy, _battleMatch->GadgetContainer(), /*isLock=*/true);
}

// Lets the fighters meet, and then unlocks the board for the player, and a little later his gadgets. Announces his
// first move, unless he has drawn a chain in the meantime.
Task<> PVPBattleController::StartBattle() {
  _gadgetController->SetLock(true);
  co_await _battleMatch->StartBattleTask();
  co_await _anomalies->StartArtifactsTask();

  bool hasMovedMeanwhile = co_await UnlockBoardThenGadgets();
  if (hasMovedMeanwhile) co_return;

  int movesMade = _battleData->turn;  // 0 in a new battle
  _popup->UpdateTurn(/*isPlayer=*/true, NextAfter(movesMade), /*complete=*/nullptr);
}

// ---- Requests

Task<BattleController::Answer> PVPBattleController::SendChain(Ptr<BattleStepPost> chain) {
  return BattleStepPVPSendServerData::Request(chain);
}

Task<BattleController::Answer> PVPBattleController::SendGadget(Ptr<BattleGadgetPost> gadget) {
  return BattleGadgetPVPSendServerData::Request(gadget);
}

// Converts the server's answer to the use of a booster into a BattleStepPack. The server answers chains of figures
// with this type, so both answers can be played in the same way.
BattleController::Answer PVPBattleController::ToAnswer(const BattleBoosterPack& answer) const {
  auto turn = make<BattleStepPack>();
  turn->battle_arr = answer.battle_arr;
  turn->coins = answer.coins;
  turn->valor_marks_add = answer.valor_marks_add;
  turn->rating_boosters = answer.rating_boosters;
  turn->rb_used = answer.rb_used;
  turn->rating = answer.rating;
  turn->rating_add = answer.rating_add;
  turn->pvp_awards = answer.pvp_awards;
  turn->InitPVP();
  turn->AddRivalAwards();
  return turn;
}

// ---- Actions

// Plays one action of an answer. If it is the first hit by a chain of the rival, first shows how he draws this
// chain.
Task<BattleController::Playback> PVPBattleController::PlayAction(Answer answer, Step action) {
  bool beginsRivalChain = action->IsShowCharge;
  if (beginsRivalChain) co_await ShowEnemyCharge(answer, action->turn);  // shows how he draws the chain

  using enum ActionType;
  auto type = action->ActionType();
  bool isHit = type == hit_my || type == hit_opp || type == hit_opp_gadget;

  bool belongsToNoMove = isHit && !action->hitStep;  // the server has sent a wrong number in `turn`
  if (belongsToNoMove) co_return co_await EndAtUnknownAction(answer, action);

  switch (type) {
    case hit_my: co_await PlayOwnHit(answer, action); break;
    case hit_opp: co_await PlayRivalHit(answer, action); break;
    case hit_opp_gadget: co_await StepEnemyGadget(answer, action); break;
    case resurect_my: co_await Resurrect(action); break;
    case resurect_opp: co_await ResurrectRival(action); break;
    case you_win: co_await WinPVP(answer); co_return Playback::isOver;
    case you_lose: co_await LosePVP(answer); co_return Playback::isOver;

    // These actions are played as in a battle against bots.
    case ritual_knife:
    case healing_potion:
    case artifact: co_return co_await BattleController::PlayAction(answer, action);
    default: co_return co_await EndAtUnknownAction(answer, action);
  }
  co_return Playback::goesOn;
}

Task<> PVPBattleController::AfterLastAction(Answer answer) {
  co_await _boardPlayback->UntilFiguresLand();
  EndAnswer(*answer);
}

// Lets the player move again. His boosters stay active, because against another player they can last for two moves.
void PVPBattleController::EndAnswer(const BattleStepPack& answer) {
  ChangeCoins(answer.coins);
  EndSteps(/*endsTurn=*/false);
}

// Plays one hit of the player. After his last hit, ends his move and the boosters that have run out.
Task<> PVPBattleController::PlayOwnHit(Answer answer, Step action) {
  auto hit = action->hitStep;
  co_await _battleMatch->PlayerStep(hit);
  if (!hit->isLast) co_return;

  EndPlayerAttack();

  // EndMove() announces the player's second move. After a knockout, the battle is usually over, so there is nothing
  // to announce.
  bool hasKnockedOut = hit->isKill;
  if (!hasKnockedOut) EndMove(answer->turn);

  // The booster "clock" lasts for two chains. Attacks with a gadget don't count.
  bool isChain = !answer->isGadgetAttack;
  if (isChain) CountChainForClock();
  co_await _boardPlayback->UntilFiguresLand();
}

// Ends a move of the player. After the first, announces the second. After the second, ends the booster "rage".
void PVPBattleController::EndMove(int move) {
  if (move == firstMove) _popup->UpdateTurn(/*isPlayer=*/true, secondMove, /*complete=*/nullptr);
  if (move == secondMove) EndBooster(BoosterType::rage);
}

// Called after each chain of the player. After the second one, ends the booster "clock". A chain that knocks the
// rival out counts, too, because he can get up again.
void PVPBattleController::CountChainForClock() {
  bool isSecondChain = _battleMatch->GetHideClock();  // also counts the chain
  if (isSecondChain) EndBooster(BoosterType::clock);
}

// Plays one hit of the rival. The last hit of his second move also ends the round.
Task<> PVPBattleController::PlayRivalHit(Answer answer, Step action) {
  auto hit = action->hitStep;
  co_await _battleMatch->EnemyStep(hit);
  if (!hit->isLast) co_return;

  EndEnemyAttack();
  EndGloveGlow(_battleMatch->Enemy());
  AllowBoostersAgain();

  bool endsRound = !hit->isKill && action->turn == secondMove;
  if (endsRound) {
    EndBooster(BoosterType::shield);
    Start(AnnounceRound(answer->cycle));
  }
  co_await _boardPlayback->UntilFiguresLand();
}

void PVPBattleController::EndBooster(BoosterType type) {
  _popup->ShowBoosterItem(type, false);
  _battleMatch->ShowBoosterEffect(type, false);
}

// Announces that it is the player's move again. In late rounds, also announces that both fighters hit harder now.
Task<> PVPBattleController::AnnounceRound(int cycle) {
  co_await untilCalled([&](auto done) { _popup->UpdateTurn(/*isPlayer=*/true, firstMove, done); });
  OfferAidKit(/*mayUseBooster=*/_battleData->IsUsePVPBooster());
  _popup->ShowPVPRageMode(cycle, /*complete=*/nullptr);
}

// Shows a move of the rival: he connects figures on the board, and they fly to the glove that his fighter wears.
Task<> PVPBattleController::ShowEnemyCharge(Answer answer, int move) {
  auto rival = _battleMatch->Enemy();
  EndGloveGlow(rival);

  bool isNewMove = BeginRivalMove(*answer, move);
  if (isNewMove) _popup->UpdateTurn(/*isPlayer=*/false, move, /*complete=*/nullptr);

  co_await _boardPlayback->UntilFiguresLand();
  auto chain = GameHelper::FromStringToVector(answer->GetChainByTurn(move));
  auto figures = co_await _board->SelectedRivalChain(chain);
  co_await RaiseGlove(rival);
  co_await CollectInGlove(rival, _enemyChainController, figures);

  // After a move of the rival, the server sends a map with the figures, but none with their marks, such as mines.
  _boardPlayback->SetMaps(answer->GetMapByTurn(move), keepMarks);
  _boardPlayback->Redraw();
}

// Plays an attack of the rival with his gadget.
Task<> PVPBattleController::StepEnemyGadget(Answer answer, Step action) {
  bool isNewMove = BeginRivalMove(*answer, action->turn);
  if (isNewMove) {
    co_await untilCalled([&](auto done) { _popup->UpdateTurn(/*isPlayer=*/false, action->turn, done); });
  }

  EndGloveGlow(_battleMatch->Enemy());

  // If the gadget couldn't be loaded, its attack isn't shown. This doesn't change the result, because the server
  // decides who wins.
  FigureType colour = action->Effect();  // the server sends the gadget's colour as the effect
  auto gadget = _enemyGadgetController->GetGadget(colour);
  if (!gadget) co_return;

  _battleMatch->GadgetOvverideEnemy(gadget);  // gives him the attack clips for this gadget
  action->hitStep->gadget = gadget;
  co_await _battleMatch->EnemyStep(action->hitStep);
  EndEnemyAttack();
}

// The rival's fighter is knocked out, but an artifact lets him get up at once.
Task<> PVPBattleController::ResurrectRival(Step action) {
  co_await _battleMatch->BattleResurectEnemyAsync();
  _popup->ShowHintEnemyResurect();
  co_await _battleMatch->ReviveEnemy(action);
  ResetCharactersSpeedAnimation();
  EndEnemyAttack();
}

// ---- The end

Task<> PVPBattleController::WinPVP(Answer answer) {
  _report.StatStageFinish(_battleData->turn, BattleResult::win);
  FocusOnPlayer();
  _popup->ShowExitButton(false);
  ChangeCoins(answer->coins);
  co_await _battleMatch->BattleWin();
  Leave([this, answer] { return IsArena() ? ShowArenaWin(answer) : ShowItems(); });
}

Task<> PVPBattleController::LosePVP(Answer answer) {
  FocusOnPlayer();
  _popup->ShowExitButton(false);
  ChangeCoins(answer->coins);
  co_await _battleMatch->BattleArenaLose();
  Leave([this, answer] { return IsArena() ? ShowArenaLoss(answer) : ShowItems(); });
}

// Shows the victory panel, the leagues that the player has reached, and the awards. The player's first victory
// brings tickets for the arena instead of the panel.
Task<> PVPBattleController::ShowArenaWin(Answer answer) {
  CountArenaVictory();
  CloseScreen();
  SoundManager::StopMusic(/*fade=*/0);
  EventWinCoins(answer->coins);  // reports the coins to analytics

  bool isFirstVictory = answer->IsFistLeague();  // only the first one brings the player into the first league
  if (isFirstVictory) answer->AddAwardStartTicket();
  else co_await ShowVictoryPanel(answer);

  for (int league : answer->new_leagues) co_await ShowNewLeague(league);
  co_await ShowItems();
}

// Shows the panel of the defeat, and then the awards.
Task<> PVPBattleController::ShowArenaLoss(Answer answer) {
  CloseScreen();
  SoundManager::StopMusic(/*fade=*/0);

  auto panel = PopupManager::Open<ArenaLosePopup>();
  if (panel) {
    panel->Init(answer);
    co_await panel->CloseTask();
  }
  CountArenaDefeat();
  co_await ShowItems();
}

void PVPBattleController::EventBattleResult() {
  DuelsController::BattleResult = Result();
  _report.StatLevelFinish(Result());
}

void PVPBattleController::Dispose() {
  if (_enemyChainController) _enemyChainController->Dispose();
  _enemyChainController = nullptr;
  _enemyGadgetController = nullptr;
  BattleController::Dispose();
}
