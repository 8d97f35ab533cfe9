// The functions of BattleController for the end of a fight: the next opponent, victory or defeat, the rewards, and
// the way back to the menu.
#include "game/awards/award_controler.h"
#include "game/battle/battle_anomalies.h"
#include "game/battle/battle_controller.h"
#include "game/battle/battle_merges.h"
#include "game/battle/battle_requests.h"
#include "game/battle/board_playback.h"
#include "game/battle/gadgets/ability_controller.h"
#include "game/battle/match/battle_camera.h"
#include "game/battle/match/battle_match.h"
#include "game/battle/screen/battle_match_popup.h"
#include "game/battle/screen/battle_win_panel.h"
#include "game/battle/workshop_chest.h"
#include "game/board/chain/chain_controller.h"
#include "game/config/app_settings.h"
#include "game/core/content/addressables_utility.h"
#include "game/core/find.h"
#include "game/core/sound_manager.h"
#include "game/events/moon/moon_controller.h"
#include "game/map/tower/tower_controller.h"
#include "game/player/main_pack.h"
#include "game/progress/guide/battle_guide_controller.h"
#include "game/pvp/arena/arena_controller.h"
#include "game/pvp/tops/top_controller.h"
#include "game/services/ads/ads_manager.h"
#include "game/shell/main_controller.h"
#include "game/shop/shop_controller.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_bar.h"

namespace {
constexpr int opponentAfterAd = 3;                     // an ad may be shown before the opponent with this index
constexpr double botEntrance = 0.5, bossEntrance = 1;  // seconds before the next opponent walks in
}  // namespace

// ---- The next opponent

// Called when the player has beaten an opponent who isn't the last one. Shows the coins for this victory, and
// then brings the next opponent.
Task<> BattleController::BeatOpponent(Answer answer, Step action) {
  BattleCamera::Instance().cameraLockedToPlayer = true;
  _popup->AirstrikeDeinit();

  bool endsTurn = !answer->isGadgetAttack;  // after a gadget, the player can still draw a chain in this turn
  if (endsTurn) HideBoosters();

  co_await CelebrateVictory(answer, action);
  co_await PlayPendingEndOfTurn(answer);
  co_await NextBattle(action, endsTurn);
}

// Plays two animations at the same time: the coins for the victory fly into their counter, and the player's
// fighter rests. Returns when both have ended.
Task<> BattleController::CelebrateVictory(Answer answer, Step action) {
  auto coins = untilCalled([&](auto done) { _popup->ShowHintWinCoins(action->fight_coins, done); });
  auto rest = _battleMatch->start(_battleMatch->WinPlayerAsync(action));
  co_await coins;
  ChangeCoins(answer->coins);
  co_await rest.ended();
}

// Brings the next opponent into the ring, and then lets the player move. `action` contains the opponent's index and
// health.
Task<> BattleController::NextBattle(Step action, bool endsTurn) {
  HideLostHealth();
  _report.StatStageFinish(_battleData->fight_idx, BattleResult::win);

  auto bot = _battleData->InitBot(*action);
  if (!bot) {
    logError("The battle has no opponent " + std::to_string(action->fight_idx));
    OnExit();
    co_return;
  }

  _popup->UpdateBotsLevel(action->fight_idx);
  co_await ShowAdBefore(action->fight_idx);
  co_await EnterRing(bot);

  AllowBoostersAgain();
  EndSteps(endsTurn);
}

// Shows an advertisement in the middle of a long battle, unless the player has premium.
Task<> BattleController::ShowAdBefore(int opponent) {
  bool isMiddle = opponent == opponentAfterAd;
  bool isAdDue = isMiddle && SeesAds() && AppSettings::Global()->HasAutoadsMiddle(_data->play_count);
  if (isAdDue) co_await AdsManager::ShowInterstitialAds(AdsManager::PlacementType::win_3_player);
}

// Lets the next opponent walk in. Returns when he faces the player's fighter.
Task<> BattleController::EnterRing(Ptr<BattleCharacterData> bot) {
  auto opponent = _battleMatch->GetBot(*_battleData);  // puts him into his corner of the ring
  _popup->SetEnemy(opponent);
  _report.StatStageStart();
  _popup->ShowBossHint(bot->isBoss);
  co_await seconds(bot->isBoss ? bossEntrance : botEntrance);

  FocusOnBoth();
  BattleCamera::Instance().SetBoss(bot->isBoss);
  co_await _battleMatch->MeetCharactersTask();
  co_await _boardPlayback->UntilFiguresLand();
}

bool BattleController::SeesAds() const {
  bool hasPremium = _mainData->premium && _mainData->premium->HasPremium();
  return !hasPremium && AppSettings::Global()->IsAutoads(_mainData->profile->level);
}

// ---- Defeat and victory

void BattleController::ShowKnockout() {
  FocusOnPlayer();
  _popup->EndBattle();
}

// Plays the player's defeat, and then opens the panel on which he can pay to get up again.
Task<> BattleController::Lose(Answer answer) {
  co_await PlayPendingEndOfTurn(answer);
  ChangeCoins(answer->coins);
  ShowKnockout();
  co_await _battleMatch->BattleLosePlayerAsync();

  bool canRevive = _battleData->IsRevive(AppSettings::Global()->battle_revive_max);
  _popup->SetLose(canRevive, Callback(&BattleController::ReviveRequest));
}

// Plays the victory over the last opponent, and then shows what the player has won.
Task<> BattleController::Win(Answer answer, Step action) {
  _report.StatStageFinish(_battleData->fight_idx, BattleResult::win);
  auto victory = _battleMatch->start(_battleMatch->BattleWin());
  ShowKnockout();
  BattleGuideController::Instance().WinBattle(_mainData);
  co_await untilCalled([&](auto done) { _popup->ShowHintWinCoins(action->fight_coins, done); });
  ChangeCoins(answer->coins);

  // A chest would hide the fighters. So the victory pose must end before the chest is shown.
  bool isFollowedByChest = HasChestInsteadOfPanel(*answer) || HasEventChest(*answer);
  if (isFollowedByChest) co_await victory.ended();

  PlayerWin(answer, *action);
}

// Returns true for a victory that opens a chest instead of the victory panel.
bool BattleController::HasChestInsteadOfPanel(const BattleStepPack& answer) const {
  bool isTower = _battleData->BattleType == BattleType::tower;
  bool bringsJewelryChest = answer.jewelry_mode;
  return isTower || bringsJewelryChest || BringsWorkshopChest(answer);
}

bool BattleController::BringsWorkshopChest(const BattleStepPack& answer) const {
  return _battleData->IsWorkshop() && answer.box_mode;
}

// Returns true for a victory on an event's map that brings a chest of the event.
bool BattleController::HasEventChest(const BattleStepPack& answer) const {
  if (_battleData->BattleType != BattleType::eventmap) return false;
  return FindFirst(answer.items, &AwardItem::AwardType, AwardType::free_open) != nullptr;
}

// Shows what the player has won, and lets the battle end.
void BattleController::PlayerWin(const Answer& answer, const BattleArr& win) {
  ReportWin(*answer, win);

  if (HasChestInsteadOfPanel(*answer)) {
    Leave(/*lastScreens=*/[this, answer] { return OpenChests(answer); });
    return;
  }

  ShowWinPanel(win);
  bool endsByButton = !HasEventChest(*answer);
  if (endsByButton) return;  // the battle ends when the player presses the panel's button

  // The awards and the event's chest follow by themselves, so the player needn't press the button.
  Leave(/*lastScreens=*/[this] { return OpenEventChest(); });
}

void BattleController::ShowWinPanel(const BattleArr& win) {
  _popup->SetWin({.coins = win.win_coins,
                  .premiumCoins = win.premium_coins,
                  .level = _battleData->level,
                  .hasAds = win.ads_wincn,
                  .adsAction = Callback(&BattleController::OnClickAdsWin)});
}

// Adds what the player has won to the analytics reports of the battle and of the victory panel.
void BattleController::ReportWin(const BattleStepPack& answer, const BattleArr& win) {
  _report.AddWinCoins(win);
  _report.AddAwards(/*atBattleEnd=*/answer.items, /*afterPanel=*/answer.items);
  EventWinCoins(answer.coins);
}

void BattleController::EventWinCoins(uint64_t total) {
  BattleReport::EventWinCoins(total, _mainData->StartBattleCoins);
}

// Opens the chests of a victory that has no victory panel. In a tower, the tower's own chest comes first, and a
// jewellery or workshop chest can follow it.
Task<> BattleController::OpenChests(Answer answer) {
  CloseScreenForChests();

  bool isTower = _battleData->BattleType == BattleType::tower;
  if (isTower) co_await TowerController::Instance().OpenChestPopupFromBattle(answer);

  bool bringsJewelryChest = answer->jewelry_mode;
  if (bringsJewelryChest) {
    co_await untilCalled([&](auto done) { ShopController::Instance().OpenJewelryChestPopupFromBattle(answer, done); });
  } else if (BringsWorkshopChest(*answer)) {
    co_await ChestWorkshop(/*adsOpenedToday=*/answer->ads_box_day_cnt);
  }
}

// Shows the awards in front of the victory panel, and then an event's chest in place of the panel.
Task<> BattleController::OpenEventChest() {
  co_await TakeAwards(_lastData->items, CategoryType::reward, ReasonType::battle_win);
  CloseScreenForChests();
  co_await untilCalled([&](auto done) { MoonController::Instance().OpenChestPopupFromBattle(done); });
}

// Called when the player has watched a video on the victory panel. Requests the additional coins and shows them.
Task<> BattleController::OnClickAdsWin() {
  auto answer = co_await AdsWinServerData::Request();
  if (!answer) co_return;

  SetFromWinBattleAds(*_mainData, *answer);
  _report.AddAdsCoins(answer->coins_add);
  auto startOfFlight = _popup->winPanel->AdsResourcePad()->IconTransform();
  ResourceBar::FlyToResource(ResourceType::coins, startOfFlight, answer->coins_add);
}

// ---- The way back to the menu

void BattleController::OnExit() {
  Leave([this] {
    if (IsOrdinaryBattle()) BattleGuideController::Instance().ExitBattle(_mainData);
    return ShowItems();
  });
}

// Shows the awards of the last answer.
Task<> BattleController::ShowItems() {
  SoundManager::StopMusic(/*fade=*/0);
  BattleCamera::InitMenu();
  if (!_lastData->items.empty()) co_await TakeAwards(_lastData->items, CategoryType::reward, ReasonType::battle_win);
}

void BattleController::PartyExpired() {
  if (EndIfRunning()) ReturnToMenu();
}

// Ends the running battle at once, without the screens that usually follow it, such as the awards.
void BattleController::Abandon() {
  auto battle = Instance;
  if (!battle) return;

  battle->StopTasks();
  battle->_leaving.stop();  // the task that shows the last screens, if they are open already
  battle->Dispose();
}

// Ends the battle, shows the screens that `lastScreens` opens, such as the awards, and then opens the menu. If
// the battle has already ended, nothing happens, and `lastScreens` isn't called.
void BattleController::Leave(const std::function<Task<>()>& lastScreens) {
  if (EndIfRunning()) _leaving = Routine(OnMain(lastScreens()));
}

// Stops the battle's tasks and reports its result. Returns false if the battle has already ended.
bool BattleController::EndIfRunning() {
  if (_isClosing) return false;

  StopTasks();
  EventBattleResult();
  return true;
}

// Stops everything that this battle is doing: its tasks, its downloads and the flight of figures.
void BattleController::StopTasks() {
  _isClosing = true;
  _isPlayersMove = false;

  // A task that is stopped may call this controller, which then changes `_tasks`. So the loop has its own list.
  auto tasks = std::exchange(_tasks, {});
  for (auto& task : tasks) task.stop();

  _cancellationToken.cancel();
  if (_chainController) _chainController->Dispose();
}

void BattleController::EventBattleResult() {
  _report.MapProgress(Result());
  _report.StatLevelFinish(Result());
}

// Waits until the player has closed the last screens, such as the awards, and then opens the menu. If a screen
// fails, the menu opens all the same.
Task<> BattleController::OnMain(Task<> lastScreens) {
  try {
    co_await lastScreens;
  } catch (...) {
    logException(std::current_exception(), "the end of a battle");
  }
  _report.StatResultWindow();

  Loading loading;
  CloseScreen();
  co_await ShowAdAfterBattle(_mainData->profile->level);
  DisposeRing();
  co_await SendBattleExit();
  ReturnToMenu();
}

// Counts the battle, and shows an advertisement after every few battles, unless the player has premium.
Task<> BattleController::ShowAdAfterBattle(int level) {
  AppSettings::Global()->EndBattle(level);  // counts the battle
  bool isAdDue = SeesAds() && AppSettings::Global()->HasAutoads(level);
  if (isAdDue) co_await AdsManager::ShowInterstitialAds(AdsManager::PlacementType::game_finish);
}

// Tells the server that the player has left the battle before it was won or lost.
Task<> BattleController::SendBattleExit() {
  bool isUndecided = Result() == BattleResult::leave;
  if (isUndecided) co_await BattleExitSendServerData::Request(make<BattleExitPost>(Mode()));
}

void BattleController::ReturnToMenu() {
  // The battle may have changed the arena and the leaderboards, so let them load their data again.
  if (Mode() != BattleType::hunt) ArenaController::IsUpdate = true;
  TopController::IsUpdate = true;
  Dispose();
  PopupManager::CloseAll();
  MainController::Instance().InitMain();
}

void BattleController::CloseScreen() {
  if (_popup) _popup->Close();
}

// Closes the battle's screen before chests are shown. Also starts the menu's music, because opening the chests
// can take long and would be silent otherwise.
void BattleController::CloseScreenForChests() {
  CloseScreen();
  SoundManager::StopMusic(/*fade=*/0);
  MainController::PlayMenuMusic();
}

void BattleController::DisposeRing() {
  if (_location) AddressablesUtility::ReleaseInstance(_location);
  if (_battleMatch) _battleMatch->Dispose();
}

void BattleController::Dispose() {
  CloseScreen();
  DisposeRing();
  _anomalies = nullptr;
  _boardPlayback = nullptr;
  _chainController = nullptr;
  _gadgetController = nullptr;
  _data = nullptr;
  Instance = nullptr;
}
