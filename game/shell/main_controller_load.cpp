// Loads the player's state and passes it to all features: before the menu opens, and later whenever it is out of
// date.
#include "engine/device/memory.h"
#include "game/battle/battle_controller.h"
#include "game/battle/match/battle_camera.h"
#include "game/clans/chat/clan_chat_update.h"
#include "game/clans/clan_controller.h"
#include "game/config/files/achievements_setting_data.h"
#include "game/config/files/battlepass_setting_data.h"
#include "game/config/files/quests_setting_data.h"
#include "game/config/saves/save_duel_activity_data.h"
#include "game/config/saves/save_indicator_setting_data.h"
#include "game/config/saves/save_map_setting_data.h"
#include "game/config/saves/save_offer_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/content/addressables_utility.h"
#include "game/core/content/info_cache.h"
#include "game/core/sound_manager.h"
#include "game/core/without_result.h"
#include "game/events/calendar/calendar_controller.h"
#include "game/events/game_event_controller.h"
#include "game/events/hunt_state_update.h"
#include "game/hero/banners/banner_info.h"
#include "game/hero/gloves/glove_info.h"
#include "game/hero/items/item_controller.h"
#include "game/hero/jewelry/jewelry_info.h"
#include "game/map/activities/map_next_activity.h"
#include "game/map/map_merges.h"
#include "game/map/map_server_data.h"
#include "game/map/tower/tower_controller.h"
#include "game/net/session_send_server_data.h"
#include "game/player/energy_update_time.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_server_data.h"
#include "game/progress/guide/guide_controller.h"
#include "game/pvp/arena/arena_controller.h"
#include "game/pvp/duels/duels_controller.h"
#include "game/pvp/tops/top_controller.h"
#include "game/services/account/game_center.h"
#include "game/services/account/game_center_apns_token.h"
#include "game/services/analytics/stat_firebase.h"
#include "game/services/notifications/fcm_notificaiton.h"
#include "game/services/notifications/notification_controller.h"
#include "game/shell/main_controller.h"
#include "game/shell/menu/main_popup.h"
#include "game/shell/start/download_popup.h"
#include "game/shop/offers/offer_controller.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/loading/turnover.h"
#include "game/ui/popups/popup_loader.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_bar_toggle.h"

namespace {
// Deletes what the game has stored about the player in files on the device.
void DeleteSavedData() {
  SaveOfferSettingData::Instance()->Clear();
  OfferController::Clear();
  SaveMapSettingData::Instance()->ClearAll();
  SaveIndicatorSettingData::Instance()->Clear();
  for (auto type : {QuestType::common, QuestType::arena, QuestType::clans}) {
    SaveQuestsSettingData::Instance()->Clear(type);
  }
  SaveAchievementSettingData::Instance()->Clear();
  SaveDuelActivityData::Instance()->Clear();
  TowerController::SetTowerCompletePath(false);  // forgets that the player has completed the path of the tower
}

// Updates the counters of coins, rubies and so on, because the player may have more or fewer in the new state.
void UpdateCounters(const Ptr<MainPack>& main) {
  for (auto type : valuesOf<ResourceType>()) main->ChangeResourceAction(type, main->GetResource(type));
}

// Prepares the camera and the resource bar for a menu. Battles use the same camera and the same bar.
void ShowMenuScene() {
  BattleCamera::InitMenu();
  auto resourceBar = ResourceBarToggle::Instance();
  if (resourceBar) resourceBar->SetState(ResourceBarToggle::BarState::menu);
}

// Reads the template of the main menu, unless it was read before. It is the largest of all templates.
void ReadMenuTemplate() {
  const auto* menu = PopupLoader::Instance().Find(MainPopup::type());
  if (menu) menu->model();
}
}  // namespace

void MainController::InitMain() {
  ::BattleController::Abandon();
  StopLoading();
  _loading = start(LoadMain());
}

// Tries to load the player's state until that succeeds. After a failure, the loading screen of the start appears,
// and the player decides when to try again.
Task<> MainController::LoadMain() {
  while (true) {
    bool isLoaded = co_await Succeeds(LoadOnce());
    if (isLoaded) break;

    PopupManager::CloseAll();
    PopupManager::Open<DownloadPopup>();
    co_await AskToRetry();
    PopupManager::CloseAll();
  }
}

// Loads the state, shows the news and opens the menu. Throws if the state can't be loaded.
Task<> MainController::LoadOnce() {
  {
    Loading loading;  // ends before the popups with the news appear
    co_await LoadState();

    // These two functions take some milliseconds. So each has a frame of its own, between two other frames that
    // have much to do.
    co_await nextFrame();
    ReadMenuTemplate();
    co_await nextFrame();
    returnFreeMemory();  // gives the memory of the last battle or menu back to the system
    co_await nextFrame();
  }
  co_await ShowNews();
  MainGuide();
  FcmNotificaiton::Init(_mainData->profile->level);
  InitStats();
}

// Loads the player's state before the menu opens, and passes it to all features.
Task<> MainController::LoadState() {
  IsBattle = false;
  ShowMenuScene();
  IndicatorController::Initialization();

  _isStateOld = false;  // because the newest state is requested now
  auto main = co_await MainServerData::Request();
  if (!main) throw std::runtime_error("Error: get main data!");

  main->ChangeResourceAction.clear();  // removes the handlers of the last menu or battle, which used the same object
  _mainData = main;
  co_await ApplyState();
  GuideController::Initialization(main);
}

// Returns whether the menu is open. Also returns false while a new menu is opening, although an earlier one may
// still be on the screen.
bool MainController::IsMenuOpen() const {
  bool isOpening = IsSigningIn() || _loading.isRunning();
  return _mainPopup && !isOpening;
}

// Loads the player's state again, because it is out of date. If no menu is open, this happens when the next one
// opens.
Task<> MainController::Refresh() {
  _isStateOld = true;
  if (!IsMenuOpen()) co_return;

  bool isRefreshing = _refresh.isRunning();
  if (!isRefreshing) _refresh = start(RefreshState());
  co_await _refresh.ended();
}

// Loads the player's state again while the menu is open. Repeats this if the state has become old in the meantime.
Task<> MainController::RefreshState() {
  while (_isStateOld) {
    co_await endOfFrame();  // so that all calls of Refresh() in this frame share one request
    _isStateOld = false;

    auto newState = co_await MainServerData::Request(/*post=*/nullptr, /*isSilent=*/true);  // updates `_mainData`
    if (!newState) co_return;  // the next call of Refresh() tries again

    UpdateCounters(_mainData);
    co_await ApplyState();
    PopupManager::Refresh();
  }

  // Popups with earlier news may still be open. The new ones open when the player has closed them.
  auto earlierPopups = _news;
  _news = start(ShowNewsAfter(earlierPopups));
}

void MainController::StopLoading() {
  _loading.stop();
  _refresh.stop();
  _news.stop();
}

// Passes the loaded state of the player to all features.
Task<> MainController::ApplyState() {
  auto main = _mainData;
  main->SetId(SessionSendServerData::GetReceive()->prf_id);
  MapServerData::NeedUpdate = true;
  StatFirebase::GlobalStat().SetMain(main);
  StatFirebase::CheckSaveStats();

  co_await JsonLocalization::Instance().SetLanguage(main->profile->lang, nullptr);
  co_await GameEventController::Initialization(main);
  co_await Succeeds(LoadInfos());  // if some pictures are missing, the game continues without them
  co_await _clanController->StartMainTask(main);

  InitFeatures();
  StartTimers();
  ChangeMainData(main);  // an event: tells the open pages and others about the new state
}

// Passes the loaded state to the features that don't have to load anything for it.
void MainController::InitFeatures() {
  auto main = _mainData;
  TowerController::Instance().Initialization(main);
  DuelsController::Instance().Initialization(main);
  CalendarController::Instance().Initialization(main);
  BattlepassSettingData::Instance()->Init(main->current_battlepass->Template());
  IndicatorController::SetMainData(*main);
  NotificationController::Instance().SetMainData(*main);
  GameCenter::MessageReceived = ::ClanController::FromFirebase;
}

// Shows what has happened since the player's last visit: results of leaderboards, of the arena and of duels.
Task<> MainController::ShowNews() {
  co_await InitTopWinPopup();
  co_await InitEndLeaguePopupTask();

  auto& duels = DuelsController::Instance();
  co_await duels.DuelsFinishScreenTask(_mainData->duel_finished);
  co_await duels.InitEndDuelSeasonPopupTask(_mainData->duel_season_finished);
}

// Shows the news after the task `earlier` has ended, so that the popups of both don't appear at the same time.
Task<> MainController::ShowNewsAfter(Routine earlier) {
  co_await earlier.ended();
  co_await ShowNews();
}

// Loads the pictures and other content for the menu and the next battles, all at the same time.
Task<> MainController::LoadInfos() {
  auto main = _mainData;
  auto handler = make<AddressableHandler>();
  if (IsEndInitialization) ScreenLoading::SetHandler(handler);  // at the start, DownloadPopup shows the progress
  const auto& cancellation = untilDestroyed();

  List<Task<>> loads;
  loads.push_back(
      ItemController::InitEquipmentsTask(main->equipment, ItemController::withoutModels, cancellation, handler));
  loads.push_back(ItemController::InitGadgetsTask(main->gadgets, ItemController::withoutModels, cancellation, handler));
  loads.push_back(ItemController::InitSkinTask(main, cancellation, handler));
  loads.push_back(JewelryInfo::InitTask(main->jewelry, cancellation, handler));
  GameEventController::AddTaskEventItems(loads, cancellation, handler);
  GloveInfo::AddTaskPlayerGloves(main, loads, cancellation, handler);
  BannerInfo::AddTaskInfo(main, loads, cancellation, handler);
  loads.push_back(GetLocationTask(handler));
  loads.push_back(_topController->PaintAhead(main));  // draws the leaderboards in advance, so that they open fast
  loads.push_back(WithoutResult(ItemController::GetPlayerTask(main->profile->Skin(), cancellation, handler)));
  co_await all(std::move(loads));
}

// Loads the background of the home page.
Task<> MainController::GetLocationTask(Ptr<AddressableHandler> handler) {
  _prefabLocation = {};
  const auto& campaign = _mainData->campaign_data;
  if (!campaign) co_return;

  _prefabLocation = co_await AddressablesUtility::GetLocation(campaign->location, untilDestroyed(), handler);
}

// Starts the timers and the regular updates that run while the menu is open.
void MainController::StartTimers() {
  EnergyUpdateTime::Instance().Init(_mainData);
  MapNextActivity::Instance().Init(_mainData);
  ClanChatUpdate::Instance().InitMain(_mainData, /*isNowUpdate=*/true);
  HuntStateUpdate::Instance().Init(_mainData);
  Turnover::Instance().WatchInMenus(_mainData);
}

void MainController::StopTimers() {
  IndicatorController::StopTimers();
  EnergyUpdateTime::Instance().StopTimer();
  MapNextActivity::Instance().stopRoutines();
  ClanChatUpdate::DeInit();
  HuntStateUpdate::Instance().DeInit();
  Turnover::Instance().WatchInBattle(MainServerData::Own());
}

// Reports the player's place on the leaderboard to analytics, if it has changed.
void MainController::InitStats() {
  int place = _mainData->my_top_place;  // 0 if he isn't on the leaderboard
  int lastReportedPlace = TopPlace();
  bool isNewPlace = place != 0 && place != lastReportedPlace;
  if (!isNewPlace) return;

  EventController::TopAction.report(TopStatData::ActionType::new_place, "global_" + nameOf(TopType::wins_day), place);
  TopPlace(place);
}

Task<> MainController::DataUpdate() {
  if (!MapServerData::NeedUpdate) co_return;

  auto map = co_await MapServerData::Request();
  if (map) SetMapData(*_mainData, *map);
}

// In spite of its name, this resets more than the scene: it deletes everything that the game has stored about the
// player, on the device and in memory. Then it signs in again.
void MainController::ResetScena() {
  StopTimers();
  GameEventController::ClearData();
  SoundManager::StopMusic(0);
  DeleteSavedData();
  ForgetPlayer();
  Initialization();
}

// Removes the player's data from the memory of the controllers.
void MainController::ForgetPlayer() {
  // These two values aren't part of the state that the server sends. So the next player's state wouldn't replace
  // them.
  MainServerData::Own()->ValorMarks = 0;
  MainServerData::Own()->RatingBooster = 0;

  GameCenterApnsToken::Clear();  // so that the token for push notifications is sent for the next player, too
  FcmNotificaiton::Instance().ForgetPlayer();
  NotificationController::ForgetPlayer();
  DuelsController::Instance().ForgetPlayer();
  _clanController->ForgetPlayer();

  // The arena and the leaderboards are loaded again when the next player opens them.
  ::ArenaController::IsUpdate = true;
  ::TopController::IsUpdate = true;
}
