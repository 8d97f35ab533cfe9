// Starts battles from the main menu. The menu stays open until the server has allowed the battle. After the
// battle, the menu opens at the page or popup from which the player started it.
#include "game/battle/pvp_battle_controller.h"
#include "game/config/app_settings.h"
#include "game/config/saves/save_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/player/main_pack.h"
#include "game/pvp/arena/arena_controller.h"
#include "game/pvp/arena/arena_popup.h"
#include "game/pvp/arena/arena_server_data.h"
#include "game/pvp/arena/arena_start_popups.h"
#include "game/services/notifications/announce.h"
#include "game/shell/main_controller.h"
#include "game/shell/menu/main_popup.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/popups/popup_manager.h"

namespace {
// Before an arena battle, the player can buy more health and damage. If he has done so, adds them to the battle.
void AddBoughtBonus(BattleData& arenaBattle) {
  if (!ArenaServerData::Own()->IsUpHD()) return;

  auto percent = std::to_string(AppSettings::Global()->arena_add_hd_prcnt);
  arenaBattle.SetStartBooster(percent + "_more_hp," + percent + "_more_damage");
}

// Stores in the battle how many tickets it has cost, and reports that to analytics. The battle against the arena
// master, the first opponent of each player, is free. Analytics then gets a price of 0.
void SetArenaPrice(BattleData& arenaBattle, const Text& opponentId) {
  const auto& global = *AppSettings::Global();
  bool isFree = opponentId == global.ArenaMasterId();
  int tickets = isFree ? 0 : global.arena_play_tickets;
  if (tickets != 0) arenaBattle.SetBattleCost(ResourceType::tickets, tickets);
  EventController::BattleCurrencyAction.report(ResourceType::tickets, BattleCurrencyStatData::ReasonType::start_level,
                                               -tickets, "arena");
}

// When an activity appears on the map, the phone can show a notification. For each kind of activity, the game sends
// only one until the player fights in such an activity. This function allows the next one.
void AllowNextNotification(const TimeActivity& activity) {
  SaveSettingData::Instance()->RemoveNotification(static_cast<int>(activity.MapIconType()));
}
}  // namespace

// Closes the menu and stops everything that runs only while it is open. After the battle, the menu opens at
// `returnTo`.
void MainController::LeaveMenu(OpenMainType returnTo) {
  OpenMain = returnTo;
  StopLoading();
  StopTimers();
  Announce::Leave();
  PopupManager::Close<MainPopup>();
}

void MainController::ReloadAll() {
  PopupManager::CloseAll();
  InitMain();
}

// Keeps the menu open, because the server hasn't started the requested battle. If the menu has been closed
// meanwhile, opens a new one.
Task<> MainController::StayInMenu() {
  _mainPopup = PopupManager::Get<MainPopup>();
  if (!_mainPopup) co_await InitMainPopup();
}

// Starts the next battle of the campaign.
Task<> MainController::OnClickBattle() {
  Loading loading;
  auto battle = co_await BattleSendServerData::Request();
  if (!HasBattle(battle)) {
    logInfo("Error get BattleData");
    co_return co_await StayInMenu();
  }

  LeaveMenu(/*returnTo=*/OpenMainType::home);
  ClickBattleAction();  // an event: the player leaves the menu for a battle
  battle->battle_data->SetBattleType(BattleType::campaign, /*popupId=*/"home",
                                     /*levelNumber=*/_mainData->profile->level);
  co_await _battleController->Initialization(battle);
}

// Starts an arena battle against this player.
Task<> MainController::OnClickBattlePVP(Text id) {
  Loading loading;
  auto battle = co_await BattlePVPSendServerData::Request(make<BattlePVPPost>(id));
  if (!HasBattle(battle)) {
    ::ArenaController::IsUpdate = true;  // the arena's data is out of date, and must be loaded again
    ReloadAll();
    co_return;
  }

  LeaveMenu(/*returnTo=*/OpenMainType::arena);
  PopupManager::Close<ArenaPopup>();
  PopupManager::Close<ArenaStartBattlePopup>();
  ClickBattleAction();

  auto& data = *battle->battle_data;
  data.SetBattleType(BattleType::pvp, /*popupId=*/"arena", /*levelNumber=*/0);
  AddBoughtBonus(data);
  SetArenaPrice(data, id);
  co_await _pvpBattleController->Initialization(battle);
}

// Starts a battle for a place or an activity on the map. The player has pressed the button in its popup.
Task<> MainController::OnClickMapBattle(int id, Done startBattle, Text popupId) {
  Loading loading;
  auto activity = _mainData->GetTimeActiveById(id);  // null for a place
  if (activity) AllowNextNotification(*activity);  // when another activity of this kind appears

  auto battle = co_await BattleSendServerData::Request(make<BattlePost>(BattleType::globalmap, id));
  if (!HasBattle(battle)) {
    logInfo("Error get BattleData");
    co_return;
  }

  _lastBattleId = id;
  LeaveMenu(/*returnTo=*/OpenMainType::map);
  if (startBattle) startBattle();  // lets the caller close its popup
  battle->battle_data->SetBattleType(BattleType::globalmap, popupId, /*levelNumber=*/id);  // analytics needs the id
  co_await _battleController->Initialization(battle);
}

void MainController::ResultClickBattleTower(bool result) { ResultClickBattle(result, OpenMainType::tower); }
void MainController::ResultClickBattleEvent(bool result) { ResultClickBattle(result, OpenMainType::gameevent); }

// Called when the server has answered the request for a battle. If `result` is true, the battle begins and the
// menu closes. If it is false, the player's state is loaded again.
void MainController::ResultClickBattle(bool result, OpenMainType returnTo) {
  if (!result) {
    ReloadAll();
    return;
  }
  LeaveMenu(returnTo);
  ClickBattleAction();  // an event: the player leaves the menu for a battle
}

void MainController::ResultClickBattleDuels(bool result) {
  if (result) LeaveMenu(/*returnTo=*/OpenMainType::duels);
  else ReloadAll();
}
