// From the loaded state to a menu in the player's hands: what he has won meanwhile, the first page, and what comes up
// by itself whenever a page has opened.
#include "engine/app/paint_ahead.h"
#include "game/awards/award_controler.h"
#include "game/config/app_settings.h"
#include "game/config/saves/save_offer_setting_data.h"
#include "game/config/saves/save_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/content/addressables_utility.h"
#include "game/core/sound_manager.h"
#include "game/hero/sheet/main_hero_page.h"
#include "game/map/main_map_page.h"
#include "game/player/main_pack.h"
#include "game/progress/guide/guide_controller.h"
#include "game/pvp/arena/arena_controller.h"
#include "game/pvp/arena/arena_result_popups.h"
#include "game/pvp/tops/top_winner_popup.h"
#include "game/services/account/game_center.h"
#include "game/services/account/play_market_popup.h"
#include "game/services/notifications/announce.h"
#include "game/services/rate_controller.h"
#include "game/settings/setting_controller.h"
#include "game/shell/main_controller.h"
#include "game/shell/menu/main_home_page.h"
#include "game/shell/menu/main_popup.h"
#include "game/shop/offers/offer_controller.h"
#include "game/shop/shelves/shop_popup_page.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/popups/popup_manager.h"

namespace {
constexpr float musicFade = 3;

// Awards that the player's state holds already. Each leaves its list as it is shown, so a second start doesn't show it
// again.
Task<> ShowAwards(AwardControler::Awards awards, ReasonType reason) {
  return untilCalled([&](auto done) { AwardControler::Show(awards, CategoryType::reward, reason, done); });
}
}  // namespace

Task<> MainController::InitTopWinPopup() {
  auto main = _mainData;
  while (!main->top_wins.empty()) {
    auto win = main->top_wins[0];
    main->top_wins.erase(main->top_wins.begin());
    if (!win || win->TopType() == TopType::none) continue;
    auto popup = PopupManager::Open<TopWinnerPopup>(true);
    if (!popup) continue;
    popup->Init(win);
    co_await popup->CloseTask();
  }
  if (!main->TopAwards.empty())
    co_await ShowAwards(AwardControler::Awards(main, &main->TopAwards), ReasonType::top_win);
}

Task<> MainController::InitEndLeaguePopupTask() {
  auto season = _mainData->last_arena_season;
  if (!season || !season->IsNew()) co_return;
  OpenMain = OpenMainType::home;
  ::ArenaController::IsUpdate = true;
  _arenaController->ClearTops();
  auto popup = PopupManager::Open<EndLeagueSeasonPopup>();
  if (!popup) co_return;
  popup->Init(season);
  co_await popup->CloseTask();
  co_await ShowAwards(AwardControler::Awards(season, &season->Awards), ReasonType::league_end);
}

void MainController::MainGuide() {
  GuideController::Instance().OnTrigger(GuideTrigger::start_main, [this] { run(InitMainPopup()); });
}

Task<> MainController::InitMainPopup() {
  Loading loading;
  if (!std::exchange(IsEndInitialization, true)) {
    EventController::TechnicalAction.report("11_GameScene", GlobalSettingData::IsFirstLaunch());
    GlobalSettingData::StartGameCount(GlobalSettingData::StartGameCount() + 1);
  }
  if (_mainData->campaign_data) AddressablesUtility::PreloadLocation(_mainData->campaign_data->next_location);
  PopupManager::Close<MainPopup>();                // there is only one menu
  _mainPopup = PopupManager::Open<MainPopup>();
  _mainPopup->Init(_character, _mainData, _prefabLocation);
  const auto& global = *AppSettings::Global();
  int level = _mainData->profile->level;
  if (level < global.globalmap_open_level) _mainPopup->SetLock<MainMapPage>(true);
  if (level < global.shop_open_level) _mainPopup->SetLock<ShopPopupPage>(true);
  SetPageActions();
  OpenFirstPage();
  co_await untilPainted();
}

void MainController::SetPageActions() {
  Done ended = [this] { run(EndOpenPage()); };
  _mainPopup->SetHeroSelectPage([this, ended] { run(HeroSelectPage(ended)); });
  _mainPopup->SetHomeSelectPage([this, ended] { HomeSelectPage(ended); });
  _mainPopup->SetShopSelectPage([this, ended] { ShopSelectPage(ended); });
  _mainPopup->SetMapSelectPage([this, ended] { MapSelectPage(ended); });
  _mainPopup->SetClanSelectPage([this, ended] { ClanSelectPage(ended); });
}

void MainController::OpenFirstPage() {
  switch (OpenMain) {
    case OpenMainType::map: _mainPopup->ShowPage<MainMapPage>(); break;
    case OpenMainType::arena: OpenOnMap(&MainController::OpenArena); break;
    case OpenMainType::arenaLose: OpenOnMap(&MainController::ForceOpenArenaLosePopup); break;
    case OpenMainType::gameevent: OpenAtHome(&MainController::ForceOpenHuntPopup); break;
    case OpenMainType::tower: OpenAtHome(&MainController::OpenTower); break;
    case OpenMainType::duels: OpenAtHome(&MainController::ForceOpenDuelsPopup); break;
    default: _mainPopup->ShowPage<MainHomePage>();
  }
  // The map may be closed to a player who has started anew.
  if (!_mainPopup->SelectedPage()) _mainPopup->ShowPage<MainHomePage>();
}

// The arena stands on the map: that opens first, and its popup over it. What the map's other windows run when they
// close is this same step; from the second time on it only opens the map again.
void MainController::OpenOnMap(ForceOpen forceOpen) {
  Done ended = [this] { run(EndOpenPage()); };
  MapSelectPage([this, ended, mode = OpenMain, forceOpen] {
    if (OpenMain != mode) return MapSelectPage(ended);
    OpenMain = OpenMainType::home;
    (this->*forceOpen)(ended);
  });
}

void MainController::OpenAtHome(ForceOpen forceOpen) {
  OpenMain = OpenMainType::home;
  HomeSelectPage([this, forceOpen] {
    PlayMenuMusic();
    (this->*forceOpen)([this] { run(EndOpenPage()); });
  });
}

void MainController::PlayMenuMusic() {
  if (!SoundManager::IsPlayMusic(AppSounds::MainMusic)) SoundManager::PlayMusic(AppSounds::MainMusic, musicFade);
}

// Runs after every change of the page; each link remembers by itself whether it still has something to show. A battle
// or a reload that takes the menu away meanwhile ends the chain, and so does a new session.
Task<> MainController::EndOpenPage() {
  auto menu = _mainPopup;
  auto isOvertaken = [&] { return !menu || _session.isRunning(); };
  if (menu && ScreenLoading::IsShown()) co_await untilPainted();
  if (isOvertaken()) co_return;
  PlayMenuMusic();
  for (auto link : {&MainController::StartOpenQuest, &MainController::StartOffers, &MainController::StartPlayMarket,
                    &MainController::StartGameRate}) {
    co_await Succeeds((this->*link)());
    if (isOvertaken()) co_return;
  }
  menu->EndOpenAfterStart();
  ShowAnnounce();
  if (_isStateOld) run(Refresh());                 // said while the menu was on its way
}

Task<> MainController::StartOpenQuest() {
  if (!_mainData->quests_open) co_return;
  StartQuestPopupAction();
  _mainData->quests_open = false;
  co_await OpenQuests();
}

Task<> MainController::StartOffers() {
  SaveOfferSettingData::Instance()->DeleteOldOffers(_mainData->ServerTime());
  co_await untilCalled(
      [](auto done) { OfferController::ShowOnceOffers([done] { OfferController::ShowScreenOffers(done); }); });
}

Task<> MainController::StartPlayMarket() {
  if (GameCenter::IsSigned() || SaveSettingData::Instance()->WasShownPlayMarket(_mainData->profile->level)) co_return;
  auto popup = PopupManager::Open<PlayMarketPopup>();
  if (!popup) co_return;
  popup->Init([settings = _settingController](const Done& complete) { settings->OnCheckAccount(complete); },
              [settings = _settingController](const Done& complete) { settings->OnClickDissconnect(complete); });
  co_await popup->CloseTask();
}

Task<> MainController::StartGameRate() {
  auto& save = *SaveSettingData::Instance();
  if (_mainData->profile->level != AppSettings::Global()->app_rate_level || save.isShowRate) co_return;
  save.SaveShowRate();
  co_await RateController::OpenRate();
}

// Only the home page has room for news. On other pages it waits until the player comes home.
void MainController::ShowAnnounce() {
  if (_mainPopup->SelectedPage() != _mainPopup->GetPage<MainHomePage>()) return;

  auto& news = _mainData->server_announce;
  if (!news || _mainData->profile->level < AppSettings::Global()->server_announces_open_level) return;
  auto notification = NotificationSetting::Get(news);
  if (!notification) return;
  Announce::Show(notification, news->prf_id == _mainData->profile->id);
  news = nullptr;
}
