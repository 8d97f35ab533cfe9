// The way into a battle. The menu is left only when the server has answered; the next one opens where the player was.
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

Task<> MainController::OnClickBattle() {
  Loading loading;
  auto battle = co_await BattleSendServerData::Request();
  if (HasBattle(battle)) {
    LeaveMenu(OpenMainType::home);
    ClickBattleAction();
    battle->battle_data->SetBattleType(BattleType::campaign, "home", _mainData->profile->level);
    co_await _battleController->Initialization(battle);
    co_return;
  }
  logInfo("Error get BattleData");
  _mainPopup = PopupManager::Get<MainPopup>();
  if (!_mainPopup) co_await InitMainPopup();
}

Task<> MainController::OnClickBattlePVP(Text id) {
  Loading loading;
  auto battle = co_await BattlePVPSendServerData::Request(make<BattlePVPPost>(id));
  if (!HasBattle(battle)) {
    ::ArenaController::IsUpdate = true;
    ReloadAll();
    co_return;
  }
  LeaveMenu(OpenMainType::arena);
  PopupManager::Close<ArenaPopup>();
  PopupManager::Close<ArenaStartBattlePopup>();
  ClickBattleAction();

  auto& data = *battle->battle_data;
  const auto& global = *AppSettings::Global();
  data.SetBattleType(BattleType::pvp, "arena", 0);
  if (ArenaServerData::Own()->IsUpHD()) {
    auto percent = std::to_string(global.arena_add_hd_prcnt);
    data.SetStartBooster(percent + "_more_hp," + percent + "_more_damage");
  }
  int cost = id == global.ArenaMasterId() ? 0 : global.arena_play_tickets;
  if (cost) data.SetBattleCost(ResourceType::tickets, cost);
  EventController::BattleCurrencyAction.report(ResourceType::tickets, BattleCurrencyStatData::ReasonType::start_level,
                                               -cost, "arena");
  co_await _pvpBattleController->Initialization(battle);
}

Task<> MainController::OnClickMapBattle(int id, Done startBattle, Text popupId) {
  Loading loading;
  if (auto activity = _mainData->GetTimeActiveById(id))
    SaveSettingData::Instance()->RemoveNotification(static_cast<int>(activity->MapIconType()));
  auto battle = co_await BattleSendServerData::Request(make<BattlePost>(BattleType::globalmap, id));
  if (!HasBattle(battle)) {
    logInfo("Error get BattleData");
    co_return;
  }
  _lastBattleId = id;
  LeaveMenu(OpenMainType::map);
  if (startBattle) startBattle();
  battle->battle_data->SetBattleType(BattleType::globalmap, popupId, id);
  co_await _battleController->Initialization(battle);
}

void MainController::ResultClickBattleTower(bool result) { ResultClickBattle(result, OpenMainType::tower); }
void MainController::ResultClickBattleEvent(bool result) { ResultClickBattle(result, OpenMainType::gameevent); }

void MainController::ResultClickBattle(bool result, OpenMainType returnTo) {
  if (!result) return ReloadAll();
  LeaveMenu(returnTo);
  ClickBattleAction();
}

void MainController::ResultClickBattleDuels(bool result) { result ? LeaveMenu(OpenMainType::duels) : ReloadAll(); }
