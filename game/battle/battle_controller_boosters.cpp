// The functions of BattleController for all that the player can do besides drawing chains: boosters, gadgets, the
// rocket, and getting up after a defeat. They also shuffle the board if no chain is possible.
#include "game/battle/battle_controller.h"
#include "game/battle/battle_merges.h"
#include "game/battle/battle_requests.h"
#include "game/battle/board_playback.h"
#include "game/battle/boosters/booster_use_popup.h"
#include "game/battle/boosters/figure_pickers.h"
#include "game/battle/gadgets/ability_controller.h"
#include "game/battle/match/battle_match.h"
#include "game/battle/screen/battle_match_popup.h"
#include "game/board/fighters/hit_step.h"
#include "game/board/grid/board.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/core/sound_manager.h"
#include "game/player/main_pack.h"
#include "game/player/spent.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/hint.h"

namespace {
constexpr int autoVortexTries = 4;

// Returns whether the booster has an effect. For boosters that work in the next turn, the server tells this by
// `done`. All others always have an effect.
bool HasEffect(const BattleBoosterPack& answer, BoosterType type) {
  bool worksInNextTurn = type == BoosterType::clock || type == BoosterType::shield || type == BoosterType::rage;
  return !worksInNextTurn || answer.done;
}

bool IsOnSale(BoosterType type, uint64_t price, BoosterUseType useType) {
  return useType == BoosterUseType::buy && price < AppSettings::Global()->GetBooster(type)->Price();
}

// Returns whether the booster has beaten the opponent. Only then does the answer contain actions, which show what
// happens after the knockout.
bool HasBeatenOpponent(const BattleBoosterPack& answer) { return !answer.battle_arr.empty(); }

// Called if a booster's discount ends while the player is still choosing a colour or a gadget for it. Closes this
// dialog, so that the player sees the new price in the list of boosters behind it.
void EndSale(Popup& picker) {
  Hint::Show(JsonLocalization::Extra("Hint.time_over"));
  picker.Close();
}

void CloseBoosterDialogs() {
  PopupManager::Close<BoosterUsePopup>();
  PopupManager::Close<BoosterUsePaintPopup>();
  PopupManager::Close<BoosterUseBatteryPopup>();
}

// Creates the action for the hit of the rocket, because the server sends only the opponent's new health.
Ptr<BattleArr> HitOfRocket(const BattleAirstrikePack& answer, uint64_t healthBefore) {
  uint64_t healthAfter = std::max<int64_t>(answer.health_opp, 0);
  auto hit = make<BattleArr>();
  hit->action = nameOf(ActionType::hit_my);
  hit->damage = healthBefore - std::min(healthBefore, healthAfter);
  return hit;
}

// Lets the player's fighter make this hit with the gadget. If `isPushing` is true, the hit pushes the opponent
// back.
void HitWith(const Ptr<Gadget>& gadget, HitStep& hit, bool isPushing) {
  hit.gadget = gadget;
  hit.HasAnimationAttack = isPushing;
}

// Converts the server's answer about the rocket into one that can be played like the answer to a chain.
Ptr<BattleStepPack> AirstrikeActions(const BattleAirstrikePack& answer, uint64_t enemyHealth) {
  auto turn = make<BattleStepPack>();
  turn->battle_arr = answer.battle_arr;
  turn->battle_arr.insert(turn->battle_arr.begin(), HitOfRocket(answer, enemyHealth));
  turn->moon_gloves_resource = answer.moon_gloves_resource;
  turn->awards = answer.awards;
  turn->coins = answer.coins;
  turn->box_mode = answer.box_mode;
  turn->jewelry_mode = answer.jewelry_mode;
  turn->jewelry_box = answer.jewelry_box;
  turn->ads_box_day_cnt = answer.ads_box_day_cnt;
  turn->tower_id = answer.tower_id;
  turn->tower_box_loot = answer.tower_box_loot;
  turn->tower_box_free_open_add = answer.tower_box_free_open_add;
  turn->Init();
  return turn;
}
}  // namespace

// ---- Boosters

// Opens the list of boosters, and waits until the player has closed it.
Task<> BattleController::BoosterOnClick() {
  if (!_isPlayersMove) co_return;
  auto list = PopupManager::Open<BoosterUsePopup>();
  if (!list) co_return;

  // While the list is open, the screen behind it offers neither first aid nor the rocket.
  _popup->ShowAidKitHint(false);
  LockAirstrike(true);

  auto fill = [this, list] { list->Init(_mainData, _battleData, Callback(&BattleController::UseBooster)); };
  fill();
  list->SetRefresh(fill);  // fills the list again when the player's data has changed
  co_await list->CloseTask();

  bool isBoosterPlaying = !_isPlayersMove;  // the player has used one; everything is unlocked when its effect ends
  if (isBoosterPlaying) co_return;

  OfferAidKit();
  LockAirstrike(false);
}

// Called when the player has chosen a booster from the list. For some boosters, he must also choose details, such
// as a colour. Then the booster is used.
Task<> BattleController::UseBooster(BoosterType type, uint64_t price, BoosterUseType useType) {
  if (!_isPlayersMove) co_return;

  // If the answer to the player's last move was lost, he has chosen the booster for a board that the server has
  // already changed. So play that move now. Then he can choose again.
  bool isBoardOutdated = _unansweredMove != nullptr;
  if (isBoardOutdated) {
    PopupManager::Close<BoosterUsePopup>();
    co_await RepeatUnansweredMove();
    co_return;
  }

  LockInput();
  bool isOnSale = IsOnSale(type, price, useType);
  auto form = co_await AskForBooster(type, isOnSale);

  bool hasChosen = form != nullptr;
  if (hasChosen) co_await SendBooster(form, price, type, useType);
  else CancelBooster();
}

// Sends the use of a booster to the server, and plays its effect. The booster counts as used when the server has
// answered, even if it has no effect.
Task<> BattleController::SendBooster(Ptr<BattleBoosterPost> form, uint64_t price, BoosterType type,
                                     BoosterUseType useType) {
  LockInput();
  auto answer = co_await BattleBoosterSendServerData::Request(form);
  if (!answer) {
    RepeatLaterIfAnswerLost(/*repeatMove=*/[=, this] { return SendBooster(form, price, type, useType); });
    CancelBooster();
    co_return;
  }

  // If the booster has no effect, the list of boosters stays open, so that the player can choose another one.
  if (HasEffect(*answer, type)) {
    PopupManager::Close<BoosterUsePopup>();
    co_await ShowBooster(answer, type);
  }

  if (HasBeatenOpponent(*answer)) {
    CountBooster(*answer, price, type, useType);
    co_await PlayVictoryByBooster(answer);
  } else {
    EndUseBooster(answer, price, type, useType);
  }
}

// Plays the victory over an opponent whom a booster has beaten. Then the next opponent comes, or the battle ends.
Task<> BattleController::PlayVictoryByBooster(Ptr<BattleBoosterPack> answer) {
  _lastData = ToAnswer(*answer);
  co_await StartSteps(_lastData);
}

// Returns the request that uses a booster. For "paint" and "battery", first opens a dialog in which the player
// chooses colours or a gadget. Returns null if he makes no choice, or if `type` isn't a booster that he can own.
Task<Ptr<BattleBoosterPost>> BattleController::AskForBooster(BoosterType type, bool isOnSale) {
  bool isOnlyBuff = type == BoosterType::hunt_shield;  // the shield with which some battles of a hunt begin
  if (isOnlyBuff || type == BoosterType::none) co_return nullptr;

  auto keyword = nameOf(type);
  bool needsChoice = type == BoosterType::paint || type == BoosterType::battery;
  if (!needsChoice) co_return make<BattleBoosterPost>(keyword, Mode());

  auto choice = make<BoosterChoice>();
  Ref<Popup> picker = type == BoosterType::paint ? OpenPaintPicker(choice) : OpenBatteryPicker(choice);
  if (!picker) co_return nullptr;

  if (isOnSale) CloseWhenSaleEnds(picker, keyword);
  co_await picker->CloseTask();
  co_return choice->form;
}

// Closes the dialog when the booster's discount ends. The game refreshes all open dialogs at this time, so it is
// enough to check the discount at each refresh.
void BattleController::CloseWhenSaleEnds(const Ref<Popup>& picker, const Text& keyword) {
  picker->SetRefresh([picker, booster = _mainData->GetBooster(keyword)] {
    if (!booster->IsDiscount) EndSale(*picker);
  });
}

// Opens the dialog in which the player chooses two colours for the booster "paint". When he has chosen them, the
// request is stored in `choice`, and the dialog and the list of boosters close.
Ref<Popup> BattleController::OpenPaintPicker(const Ptr<BoosterChoice>& choice) {
  auto picker = PopupManager::Open<BoosterUsePaintPopup>();
  if (!picker) return nullptr;

  auto keyword = nameOf(BoosterType::paint);
  picker->Init(_battleData, keyword, [choice, keyword, mode = Mode()](FigureType from, FigureType to) {
    choice->form = make<BattleBoosterPost>(keyword, from, to, mode);
    CloseBoosterDialogs();
  });
  return picker;
}

// Opens the dialog in which the player chooses a gadget for the booster "battery". When he has chosen it, the
// request is stored in `choice`, and the dialog and the list of boosters close.
Ref<Popup> BattleController::OpenBatteryPicker(const Ptr<BoosterChoice>& choice) {
  auto picker = PopupManager::Open<BoosterUseBatteryPopup>();
  if (!picker) return nullptr;

  auto keyword = nameOf(BoosterType::battery);
  picker->Init(keyword, _data, [choice, keyword, mode = Mode()](FigureType gadget) {
    choice->form = make<BattleBoosterPost>(keyword, gadget, mode);
    CloseBoosterDialogs();
  });
  return picker;
}

// Plays the effect of a booster.
Task<> BattleController::ShowBooster(Ptr<BattleBoosterPack> answer, BoosterType type) {
  switch (type) {
    case BoosterType::hammer: co_await ShowHammer(answer); break;
    case BoosterType::paint:
      _boardPlayback->SetMaps(*answer);
      co_await _board->PaintBoardFiguresTask();
      break;
    case BoosterType::battery: _data->UpdateCharge(answer->gadgets_load); break;
    case BoosterType::aidkit: co_await ShowAidKit(answer); break;
    case BoosterType::vortex:
      _boardPlayback->SetMaps(*answer);
      co_await _boardPlayback->Vortex();
      break;
    case BoosterType::clock:
      SoundManager::PlaySound(AppSounds::BoosterClock);
      _board->PlayBoosterClock();
      break;
    default:  // shield and rage
      SoundManager::PlaySound(type == BoosterType::shield ? AppSounds::BoosterShield : AppSounds::BoosterRage);
      _battleMatch->ShowBoosterEffect(type, /*state=*/true);  // visible until the booster ends
  }
}

// Plays the booster "first aid", which heals the player's fighter.
Task<> BattleController::ShowAidKit(Ptr<BattleBoosterPack> answer) {
  // With some perks, first aid also takes a part of the opponent's health.
  bool hurtsOpponent = answer->health_opp >= 0;
  if (hurtsOpponent) co_await _battleMatch->HitEnemy(answer->HealthOpp());

  _battleMatch->HealPlayer(answer->HealthMy());
}

// Plays the booster "hammer", which hits one block of the board after the other.
Task<> BattleController::ShowHammer(Ptr<BattleBoosterPack> answer) {
  constexpr int millisecondsPerHit = BoardPlayback::delayHammerHit;
  auto blocks = answer->GetHitsSoftBlock();
  auto hits = static_cast<int>(blocks.size());
  _boardPlayback->SetMaps(*answer);  // stores the board after all hits, which RedrawAndWait() shows below

  // With some perks, each hit on a block also takes a part of the opponent's health.
  bool hurtsOpponent = answer->health_opp >= 0;
  if (hurtsOpponent) _battleMatch->HitHammerAsync(millisecondsPerHit, hits, answer->HealthOpp());

  co_await _board->HitSoftBlockTask(millisecondsPerHit, blocks);
  co_await _boardPlayback->RedrawAndWait();

  // In some anomalies, figures burn. Show which ones burn on the new board. Only ordinary battles have anomalies.
  if (IsOrdinaryBattle()) _board->ShowFireBlock();
}

BattleController::Answer BattleController::ToAnswer(const BattleBoosterPack& answer) const {
  auto turn = make<BattleStepPack>();
  turn->battle_arr = answer.battle_arr;
  turn->coins = answer.coins;
  turn->Init();
  return turn;
}

// Lets the player move again after he has used a booster. If his health is low, also offers him first aid.
void BattleController::EndUseBooster(const Ptr<BattleBoosterPack>& answer, uint64_t price, BoosterType type,
                                     BoosterUseType useType) {
  if (!answer) return CancelBooster();

  CountBooster(*answer, price, type, useType);
  UnlockInput();

  // While the player's fighter is being healed, his health is still low, but he needs no first aid.
  bool isBeingHealed = type == BoosterType::aidkit || answer->IsHeal();
  if (!isBeingHealed) OfferAidKitUnlessBoosterListOpen();
}

// Lets the player move again if he hasn't used a booster after all: because he has changed his mind, or because the
// server hasn't answered.
void BattleController::CancelBooster() {
  UnlockInput();
  OfferAidKitUnlessBoosterListOpen();
}

// Offers first aid, unless the list of boosters is open. In this case, the player gets the offer when he closes it.
void BattleController::OfferAidKitUnlessBoosterListOpen() {
  bool isListOpen = static_cast<bool>(PopupManager::Get<BoosterUsePopup>());
  if (!isListOpen) OfferAidKit();
}

// Updates all that the use of a booster changes: the player's health, boosters and coins, the statistics, and the
// limit for this turn.
void BattleController::CountBooster(const BattleBoosterPack& answer, uint64_t price, BoosterType type,
                                    BoosterUseType useType) {
  _report.AddBooster(type, price, useType);
  if (answer.IsHeal()) _battleMatch->HealPlayer(answer.HealthMy());
  _battleData->AddUseBooster();
  _popup->ShowBoosterItem(type, true);
  SetFromUseBooster(*_mainData, answer, type);
  UpdateCoins(answer, price, type, useType);
}

// Shows how many coins the player has after he has used a booster.
void BattleController::UpdateCoins(const BattleBoosterPack& answer, uint64_t price, BoosterType type,
                                   BoosterUseType useType) {
  bool hasTotal = answer.coins > 0;  // 0 means that the server hasn't sent the player's coins

  // If the booster has beaten the opponent, `answer.coins` already includes the coins for the victory. The player
  // gets to see those later, so only subtract the price now.
  bool includesVictory = HasBeatenOpponent(answer);
  if (hasTotal && !includesVictory) ChangeCoins(answer.coins);
  else SubtractPrice(price, type, useType);
}

// Subtracts the price of a booster from the player's coins, if he has paid with coins.
void BattleController::SubtractPrice(uint64_t price, BoosterType type, BoosterUseType useType) {
  if (useType != BoosterUseType::buy) return;

  bool costsCoins = AppSettings::Global()->GetBooster(type)->BuyType() == ResourceType::coins;
  if (!costsCoins) return;

  uint64_t coins = _mainData->profile->coins;
  ChangeCoins(coins - std::min(price, coins));
}

// ---- The shuffle

// Called if no chain is possible on the board. Lets the server shuffle the board. After `autoVortexTries` failed
// requests in a row, does nothing.
Task<> BattleController::OnAutoVortex() {
  if (_autoVortexCount >= autoVortexTries) co_return;
  ++_autoVortexCount;
  LockInput();

  auto form = make<BattleAutoVortexPost>(Mode());
  form->blockage = _board->IsBlockageAnomaly() ? 1 : 0;  // whether a sail covers a part of the board
  co_await _battleMatch->UntilBannerGone();  // the banner "Fight" would hide the shuffle
  auto answer = co_await BattleAutoVortexServerData::Request(form);

  if (answer) {
    _autoVortexCount = 0;
    co_await ShowShuffle(answer);
  }
  UnlockInput();  // calls this function again if there is still no chain
}

Task<> BattleController::ShowShuffle(Answer answer) {
  _boardPlayback->SetMaps(*answer);
  if (IsOrdinaryBattle()) _board->ShowFreze();  // in the anomaly "freeze", shows which cells are frozen now
  co_await _boardPlayback->Vortex();
}

// ---- Gadgets and the rocket

// Called when the player presses a gadget. Asks the server what the gadget does, and plays the answer.
Task<> BattleController::OnSelectGadget(FigureType type) {
  auto gadget = _gadgetController->GetGadgetActive(*_data, type);
  if (!gadget || !_isPlayersMove) co_return;

  // If the answer to an earlier move was lost, this press only repeats that move, and uses no gadget.
  if (_unansweredMove) co_return co_await RepeatUnansweredMove();

  LockAndDim();
  auto answer = co_await SendGadget(make<BattleGadgetPost>(gadget->data->slot));
  if (answer) co_return co_await PlayGadget(gadget, type, answer);

  RepeatLaterIfAnswerLost(/*repeatMove=*/[this, type] { return OnSelectGadget(type); });
  UnlockInput();
}

// Updates the gadgets' charge and the statistics, and lets the player's fighter attack with the gadget.
Task<> BattleController::PlayGadget(Ptr<Gadget> gadget, FigureType type, Answer answer) {
  bool isCounted = Mode() != BattleType::hunt;  // the statistics of a hunt don't contain gadgets
  if (isCounted) _report.AddSkill(type);

  TakeAnswer(answer);
  _popup->AnnounceGadget(type);
  co_await PlayGadgetAttack(answer, gadget, /*isPushing=*/true);
}

Task<BattleController::Answer> BattleController::SendGadget(Ptr<BattleGadgetPost> gadget) {
  return BattleGadgetSendServerData::Request(gadget);
}

// Called when the player presses the rocket. `complete` tells the screen whether the rocket has been fired. If the
// answer to the request is lost, the request is repeated later, and `complete` is called again.
Task<> BattleController::OnClickAirstrike(std::function<void(bool isFired)> complete) {
  auto rocket = _gadgetController->GetAirstrikeBonus();
  if (!rocket || !_isPlayersMove) co_return;

  // If the answer to an earlier move was lost, this press only repeats that move, and fires no new rocket. If the
  // earlier move was a rocket, this function is called again to repeat it. `_unansweredMove` is null by then.
  if (_unansweredMove) co_return co_await RepeatUnansweredMove();

  LockAndDim();
  auto answer = co_await BattleAirstrikeServerData::Request();
  bool isFired = answer != nullptr;
  complete(isFired);
  if (isFired) co_return co_await PlayAirstrike(rocket, answer);

  RepeatLaterIfAnswerLost(/*repeatMove=*/[this, complete] { return OnClickAirstrike(complete); });
  UnlockInput();
}

// Updates how many rockets and rubies the player has, and lets the rocket hit the opponent.
Task<> BattleController::PlayAirstrike(Ptr<Gadget> rocket, Ptr<BattleAirstrikePack> answer) {
  _report.AddExpense(Spent(ResourceType::ruby, answer->ruby));
  SetFromAirstrike(*_mainData, *answer);
  _popup->AirstrikeScreen()->setActive(true);
  _lastData = AirstrikeActions(*answer, _battleMatch->EnemyHitpoint());
  co_await PlayGadgetAttack(_lastData, rocket, /*isPushing=*/false);
}

// Plays the server's answer to the use of `gadget`, which can also be the rocket. The player's fighter makes all
// hits of this answer with the gadget. If `isPushing` is true, these hits push the opponent back.
Task<> BattleController::PlayGadgetAttack(Answer answer, Ptr<Gadget> gadget, bool isPushing) {
  co_await _battleMatch->GadgetOvveridePlayer(gadget);  // gives him the attack clips for this gadget

  for (const auto& action : answer->battle_arr) {
    bool isPlayersHit = action->ActionType() == ActionType::hit_my;
    if (isPlayersHit) HitWith(gadget, *action->hitStep, isPushing);
  }
  co_await StartSteps(answer);
}

// ---- Getting up

// Called when the player pays to revive his fighter after a defeat.
Task<> BattleController::ReviveRequest(ResourceType type) {
  if (_isReviving) co_return;  // the player has pressed the button twice
  Scoped reviving(_isReviving, true);

  auto answer = co_await BattleReviveSendServerData::Request(make<BattleRevivePost>(type, BattleMode(Mode())));
  if (!answer) co_return;

  _popup->Revive();  // closes the defeat panel

  // Calculate the price before SetFromRevive() stores the player's new number of rubies.
  uint64_t rubyPrice = Spent(ResourceType::ruby, /*total=*/answer->ruby);
  _report.PayRevive(type, rubyPrice);
  SetFromRevive(*_mainData, *answer);

  _lastData = answer;
  co_await StartSteps(answer);
}
