// The player's state, from the server's answer to a menu that runs.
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
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_bar_toggle.h"

void MainController::InitMain() {
  ::BattleController::Abandon();
  StopLoading();
  _loading = start(LoadMain());
}

// A load that fails, at whatever step, is offered to the player again, before the picture of the start.
Task<> MainController::LoadMain() {
  while (!co_await Succeeds(LoadOnce())) {
    PopupManager::CloseAll();
    PopupManager::Open<DownloadPopup>();
    co_await AskToRetry();
    PopupManager::CloseAll();
  }
}

Task<> MainController::LoadOnce() {
  {
    Loading loading;
    co_await LoadState();
  }
  co_await ShowNews();
  MainGuide();
  FcmNotificaiton::Init(_mainData->profile->level);
  InitStats();
}

Task<> MainController::LoadState() {
  IsBattle = false;
  BattleCamera::InitMenu();
  if (auto bar = ResourceBarToggle::Instance) bar->SetState(ResourceBarToggle::BarState::menu);
  IndicatorController::Initialization();
  _isStateOld = false;
  auto main = co_await MainServerData::Request();
  if (!main) throw std::runtime_error("Error: get main data!");
  main->ChangeResourceAction.clear();              // whoever listened has shown the state of before
  _mainData = main;
  co_await TakeState();
  GuideController::Initialization(main);
}

Task<> MainController::Refresh() {
  _isStateOld = true;
  bool hasMenu = _mainPopup && !_session.isRunning() && !_loading.isRunning();
  if (!hasMenu) co_return;                         // asked for when it opens
  if (!_refresh.isRunning()) _refresh = start(KeepFresh());
  co_await _refresh.ended();
}

// Who asks while an answer is on its way may know of something that it doesn't tell yet: then one more follows.
Task<> MainController::KeepFresh() {
  while (std::exchange(_isStateOld, false)) {
    co_await endOfFrame();
    _isStateOld = false;                           // one request serves all who have asked in this frame
    if (!co_await MainServerData::Request(nullptr, true)) co_return;
    for (auto type : valuesOf<ResourceType>()) _mainData->ChangeResourceAction(type, _mainData->GetResource(type));
    co_await TakeState();
    PopupManager::Refresh();
  }
  _news = start(ShowNewsAfter(_news));
}

void MainController::StopLoading() {
  _loading.stop();
  _refresh.stop();
  _news.stop();
}

// What every feature makes of a state that has just arrived.
Task<> MainController::TakeState() {
  auto main = _mainData;
  main->SetId(SessionSendServerData::GetReceive()->prf_id);
  MapServerData::NeedUpdate = true;
  StatFirebase::GlobalStat().SetMain(main);
  StatFirebase::CheckSaveStats();
  co_await JsonLocalization::Instance().SetLanguage(main->profile->lang, nullptr);
  co_await GameEventController::Initialization(main);
  co_await Succeeds(LoadInfos());                  // what is missing has a plain look of its own
  co_await _clanController->StartMainTask(main);
  TowerController::Instance().Initialization(main);
  DuelsController::Instance().Initialization(main);
  CalendarController::Instance().Initialization(main);
  BattlepassSettingData::Instance()->Init(main->current_battlepass->Template());
  IndicatorController::SetMainData(*main);
  NotificationController::Instance().SetMainData(*main);
  GameCenter::MessageReceived = ::ClanController::FromFirebase;
  StartTimers();
  ChangeMainData(main);
}

// What has happened since the player was last here.
Task<> MainController::ShowNews() {
  auto& duels = DuelsController::Instance();
  co_await InitTopWinPopup();
  co_await InitEndLeaguePopupTask();
  co_await duels.DuelsFinishScreenTask(_mainData->duel_finished);
  co_await duels.InitEndDuelSeasonPopupTask(_mainData->duel_season_finished);
}

Task<> MainController::ShowNewsAfter(Routine earlier) {
  co_await earlier.ended();
  co_await ShowNews();
}

// All that the menu and the next battles will show, behind one overlay.
Task<> MainController::LoadInfos() {
  auto main = _mainData;
  auto handler = make<AddressableHandler>();
  if (IsEndInitialization) ScreenLoading::SetHandler(handler);       // the start has had its bar
  const auto& end = untilDestroyed();
  List<Task<>> loads;
  loads.push_back(ItemController::InitEquipmentsTask(main->equipment, false, end, handler));
  loads.push_back(ItemController::InitGadgetsTask(main->gadgets, false, end, handler));
  loads.push_back(ItemController::InitSkinTask(main, end, handler));
  loads.push_back(JewelryInfo::InitTask(main->jewelry, end, handler));
  GameEventController::AddTaskEventItems(loads, end, handler);
  GloveInfo::AddTaskPlayerGloves(main, loads, end, handler);
  BannerInfo::AddTaskInfo(main, loads, end, handler);
  loads.push_back(GetLocationTask(handler));
  loads.push_back(_topController->PaintAhead(main));
  loads.push_back(WithoutResult(ItemController::GetPlayerTask(main->profile->Skin(), end, handler)));
  co_await all(std::move(loads));
}

Task<> MainController::GetLocationTask(Ptr<AddressableHandler> handler) {
  _prefabLocation = {};
  if (_mainData->campaign_data)
    _prefabLocation =
        co_await AddressablesUtility::GetLocation(_mainData->campaign_data->location, untilDestroyed(), handler);
}

void MainController::StartTimers() {
  EnergyUpdateTime::Instance().Init(_mainData);
  MapNextActivity::Instance().Init(_mainData);
  ClanChatUpdate::Instance().InitMain(_mainData, true);
  HuntStateUpdate::Instance().Init(_mainData);
  Turnover::Instance().Init(_mainData);
}

void MainController::StopTimers() {
  IndicatorController::StopTimers();
  EnergyUpdateTime::Instance().StopTimer();
  MapNextActivity::Instance().stopRoutines();
  ClanChatUpdate::DeInit();
  HuntStateUpdate::Instance().DeInit();
  Turnover::Instance().Leave(MainServerData::Own());
}

void MainController::InitStats() {
  int place = _mainData->my_top_place;
  if (place == 0 || place == TopPlace()) return;
  EventController::TopAction.report(TopStatData::ActionType::new_place, "global_" + nameOf(TopType::wins_day), place);
  TopPlace(place);
}

Task<> MainController::DataUpdate() {
  if (!MapServerData::NeedUpdate) co_return;
  if (auto map = co_await MapServerData::Request()) SetMapData(*_mainData, *map);
}

void MainController::ResetScena() {
  StopTimers();
  GameEventController::ClearData();
  SoundManager::StopMusic(0);
  SaveOfferSettingData::Instance()->Clear();
  OfferController::Clear();
  SaveMapSettingData::Instance()->ClearAll();
  SaveIndicatorSettingData::Instance()->Clear();
  for (auto line : {QuestType::common, QuestType::arena, QuestType::clans})
    SaveQuestsSettingData::Instance()->Clear(line);
  SaveAchievementSettingData::Instance()->Clear();
  SaveDuelActivityData::Instance()->Clear();
  TowerController::SetTowerCompletePath(false);
  MainServerData::Own()->ValorMarks = MainServerData::Own()->RatingBooster = 0;
  GameCenterApnsToken::Clear();                    // the next player has to tell where he is reached, too
  FcmNotificaiton::Instance().ForgetPlayer();
  NotificationController::ForgetPlayer();
  DuelsController::Instance().ForgetPlayer();
  _clanController->ForgetPlayer();
  ::ArenaController::IsUpdate = ::TopController::IsUpdate = true;
  Initialization();
}
