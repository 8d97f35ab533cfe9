// Opens the main menu after the player's state has been loaded. Before the menu, popups show what the player has won
// since his last visit. After each change of the page, EndOpenPage shows what opens by itself.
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
constexpr float musicFadeSeconds = 3;

// Shows awards from the player's state. Each award leaves its list when it is shown. So none is shown twice if this is
// stopped and starts again.
Task<> ShowAwards(AwardControler::Awards awards, ReasonType reason) {
  return untilCalled([&](auto done) { AwardControler::Show(awards, CategoryType::reward, reason, done); });
}
}  // namespace

// Shows the places that the player has reached in leaderboards, one popup for each, and then all awards for them.
Task<> MainController::InitTopWinPopup() {
  auto main = _mainData;
  while (!main->top_wins.empty()) {
    auto win = main->top_wins[0];
    main->top_wins.erase(main->top_wins.begin());
    if (!win || win->TopType() == TopType::none) continue;

    auto popup = PopupManager::Open<TopWinnerPopup>(/*isOnce=*/true);
    if (!popup) continue;
    popup->Init(win);
    co_await popup->CloseTask();
  }

  if (main->TopAwards.empty()) co_return;
  co_await ShowAwards(AwardControler::Awards(main, &main->TopAwards), ReasonType::top_win);
}

// Shows the result of an arena season that has ended since the last visit.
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

// A new player first sees popups of the guide. Then the menu opens.
void MainController::MainGuide() {
  GuideController::Instance().OnTrigger(GuideTrigger::start_main, [this] { run(InitMainPopup()); });
}

Task<> MainController::InitMainPopup() {
  Loading loading;

  bool isFirstMenu = !IsEndInitialization;
  IsEndInitialization = true;
  if (isFirstMenu) {
    EventController::TechnicalAction.report("11_GameScene", GlobalSettingData::IsFirstLaunch());
    GlobalSettingData::StartGameCount(GlobalSettingData::StartGameCount() + 1);
  }

  const auto& campaign = _mainData->campaign_data;
  if (campaign) AddressablesUtility::PreloadLocation(campaign->next_location);

  PopupManager::Close<MainPopup>();  // an earlier menu may still be open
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
  Done onOpened = [this] { run(EndOpenPage()); };
  _mainPopup->SetHeroSelectPage([this, onOpened] { run(HeroSelectPage(onOpened)); });
  _mainPopup->SetHomeSelectPage([this, onOpened] { HomeSelectPage(onOpened); });
  _mainPopup->SetShopSelectPage([this, onOpened] { ShopSelectPage(onOpened); });
  _mainPopup->SetMapSelectPage([this, onOpened] { MapSelectPage(onOpened); });
  _mainPopup->SetClanSelectPage([this, onOpened] { ClanSelectPage(onOpened); });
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

  // The map doesn't open if the player's level is too low. This happens after he has started anew.
  if (!_mainPopup->SelectedPage()) _mainPopup->ShowPage<MainHomePage>();
}

// Opens the map, and then the popup from which the player started his battle. Other popups of the map run the same
// callback when they close. From the second time on, it opens only the map.
void MainController::OpenOnMap(ForceOpen forceOpen) {
  Done onOpened = [this] { run(EndOpenPage()); };
  MapSelectPage([this, onOpened, mode = OpenMain, forceOpen] {
    bool isFirstTime = OpenMain == mode;
    if (!isFirstTime) {
      MapSelectPage(onOpened);
      return;
    }
    OpenMain = OpenMainType::home;
    (this->*forceOpen)(onOpened);
  });
}

// Opens the home page, and then the popup from which the player started his battle.
void MainController::OpenAtHome(ForceOpen forceOpen) {
  OpenMain = OpenMainType::home;
  HomeSelectPage([this, forceOpen] {
    PlayMenuMusic();
    (this->*forceOpen)([this] { run(EndOpenPage()); });
  });
}

void MainController::PlayMenuMusic() {
  if (SoundManager::IsPlayMusic(AppSounds::MainMusic)) return;
  SoundManager::PlayMusic(AppSounds::MainMusic, musicFadeSeconds);
}

// Each step remembers by itself whether it still has something to show. If a battle or a reload closes the menu, or
// the player signs in anew, the remaining steps are skipped.
Task<> MainController::EndOpenPage() {
  auto menu = _mainPopup;
  auto isMenuGone = [&] { return !menu || _session.isRunning(); };

  if (menu && ScreenLoading::IsShown()) co_await untilPainted();
  if (isMenuGone()) co_return;
  PlayMenuMusic();

  for (auto step : {&MainController::StartOpenQuest, &MainController::StartOffers, &MainController::StartPlayMarket,
                    &MainController::StartGameRate}) {
    co_await Succeeds((this->*step)());
    if (isMenuGone()) co_return;
  }

  menu->EndOpenAfterStart();
  ShowAnnounce();
  if (_isStateOld) run(Refresh());  // this was asked for while the menu was being opened
}

Task<> MainController::StartOpenQuest() {
  if (!_mainData->quests_open) co_return;

  StartQuestPopupAction();
  _mainData->quests_open = false;
  co_await OpenQuests();
}

// Shows the offers that appear only once, and then those that open on this screen. If the player is taken elsewhere
// during the first ones, the others don't follow.
Task<> MainController::StartOffers() {
  SaveOfferSettingData::Instance()->DeleteOldOffers(_mainData->ServerTime());
  co_await untilCalled([](auto done) {
    auto showScreenOffers = [done] { OfferController::ShowScreenOffers(done); };
    OfferController::ShowOnceOffers(showScreenOffers);
  });
}

// Asks the player to connect an account, unless he has one.
Task<> MainController::StartPlayMarket() {
  if (GameCenter::IsSigned()) co_return;
  // If this returns false, it also stores that the popup is shown at this level.
  bool wasShown = SaveSettingData::Instance()->WasShownPlayMarket(_mainData->profile->level);
  if (wasShown) co_return;
  auto popup = PopupManager::Open<PlayMarketPopup>();
  if (!popup) co_return;

  popup->Init([settings = _settingController](const Done& complete) { settings->OnCheckAccount(complete); },
              [settings = _settingController](const Done& complete) { settings->OnClickDissconnect(complete); });
  co_await popup->CloseTask();
}

// Asks the player once to rate the game, at a certain level.
Task<> MainController::StartGameRate() {
  auto& save = *SaveSettingData::Instance();
  bool hasReachedLevel = _mainData->profile->level == AppSettings::Global()->app_rate_level;
  if (!hasReachedLevel || save.isShowRate) co_return;

  save.SaveShowRate();
  co_await RateController::OpenRate();
}

// Shows the news about another player that the server has sent, if any. Only the home page has room for it. On other
// pages it waits until the player comes back.
void MainController::ShowAnnounce() {
  bool isHomePage = _mainPopup->SelectedPage() == _mainPopup->GetPage<MainHomePage>();
  if (!isHomePage) return;

  auto& news = _mainData->server_announce;
  if (!news) return;
  if (_mainData->profile->level < AppSettings::Global()->server_announces_open_level) return;
  auto notification = NotificationSetting::Get(news);
  if (!notification) return;

  bool isAboutPlayer = news->prf_id == _mainData->profile->id;
  Announce::Show(notification, isAboutPlayer);
  news = nullptr;
}
