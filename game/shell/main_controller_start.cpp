// Opens the main menu after the player's state has been loaded. Before that, popups show what the player has won
// since his last visit. Each time a page of the menu has opened, EndOpenPage() opens the popups that appear
// automatically.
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

// Shows these awards, and returns when the player has seen them all. Each award is removed from its list as soon
// as it is shown, so that it isn't shown twice if this task is cancelled and started again.
Task<> ShowAwards(AwardControler::Awards awards, ReasonType reason) {
  return untilCalled([&](auto done) { AwardControler::Show(awards, CategoryType::reward, reason, done); });
}

// Shows a place that the player has reached in a leaderboard, and returns when he has closed the popup.
Task<> ShowTopWin(Ptr<TopWin> win) {
  auto popup = PopupManager::Open<TopWinnerPopup>(/*isOnce=*/true);  // if one is open already, uses that one
  if (!popup) co_return;
  popup->Init(win);
  co_await popup->CloseTask();
}

// Counts this start of the game, and reports to analytics that the menu has opened.
void CountGameStart() {
  EventController::TechnicalAction.report("11_GameScene", GlobalSettingData::IsFirstLaunch());
  GlobalSettingData::StartGameCount(GlobalSettingData::StartGameCount() + 1);
}

// Makes the page's tab look locked, if the player hasn't reached the level at which the page opens.
template <class Page>
void LockTab(MainPopup& menu, int playerLevel, int openLevel) {
  if (playerLevel >= openLevel) return;
  menu.SetLock<Page>(true);
  menu.ShowOpenLevel<Page>(openLevel);
}

void LockTabs(MainPopup& menu, int playerLevel) {
  const auto& global = *AppSettings::Global();
  LockTab<MainMapPage>(menu, playerLevel, global.globalmap_open_level);
  LockTab<ShopPopupPage>(menu, playerLevel, global.shop_open_level);
}
}  // namespace

// Shows the places that the player has reached in leaderboards, one popup for each, and then all awards for them.
Task<> MainController::InitTopWinPopup() {
  auto main = _mainData;
  while (!main->top_wins.empty()) {
    auto win = main->top_wins[0];
    main->top_wins.erase(main->top_wins.begin());

    bool isKnown = win && win->TopType() != TopType::none;
    if (isKnown) co_await ShowTopWin(win);
  }

  if (main->TopAwards.empty()) co_return;
  AwardControler::Awards awards(main, &main->TopAwards);  // points to the list, and keeps `main` alive
  co_await ShowAwards(awards, ReasonType::top_win);
}

// Shows the result of an arena season that has ended since the last visit.
Task<> MainController::InitEndLeaguePopupTask() {
  auto season = _mainData->last_arena_season;
  if (!season || !season->IsNew()) co_return;

  // A new season has begun. So the menu doesn't open at the arena, even if the player has just fought there. The
  // loaded data about the arena is out of date, and must be requested again (`IsUpdate`).
  OpenMain = OpenMainType::home;
  ::ArenaController::IsUpdate = true;
  _arenaController->ClearTops();

  auto popup = PopupManager::Open<EndLeagueSeasonPopup>();
  if (!popup) co_return;
  popup->Init(season);
  co_await popup->CloseTask();

  AwardControler::Awards awards(season, &season->Awards);  // points to the list, and keeps `season` alive
  co_await ShowAwards(awards, ReasonType::league_end);
}

// Shows the popups of the guide, if the player is new, and then opens the menu.
void MainController::MainGuide() {
  GuideController::Instance().OnTrigger(GuideTrigger::start_main, [this] { run(InitMainPopup()); });
}

// Opens the main menu, and closes an earlier one.
Task<> MainController::InitMainPopup() {
  Loading loading;

  // The start of the game ends when the first menu opens.
  bool isFirstMenu = !IsEndInitialization;
  IsEndInitialization = true;
  if (isFirstMenu) CountGameStart();

  const auto& campaign = _mainData->campaign_data;
  if (campaign) AddressablesUtility::PreloadLocation(campaign->next_location);

  PopupManager::Close<MainPopup>();  // an earlier menu may still be open
  _mainPopup = PopupManager::Open<MainPopup>();
  _mainPopup->Init(_character, _mainData, _prefabLocation);

  LockTabs(*_mainPopup, _mainData->profile->level);

  SetPageActions();
  OpenFirstPage();  // the field `OpenMain` says which page this is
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

// Opens the page or popup that `OpenMain` names. After a battle, it is the one from which the player started.
void MainController::OpenFirstPage() {
  switch (OpenMain) {
    case OpenMainType::map: _mainPopup->ShowPage<MainMapPage>(); break;
    case OpenMainType::arena: OpenPopupOnMap(&MainController::OpenArena); break;
    case OpenMainType::arenaLose: OpenPopupOnMap(&MainController::ForceOpenArenaLosePopup); break;
    case OpenMainType::gameevent: OpenPopupAtHome(&MainController::ForceOpenHuntPopup); break;
    case OpenMainType::tower: OpenPopupAtHome(&MainController::OpenTower); break;
    case OpenMainType::duels: OpenPopupAtHome(&MainController::ForceOpenDuelsPopup); break;
    default: _mainPopup->ShowPage<MainHomePage>();
  }

  // `OpenMain` may still be `map` after the player has started a new game. In the new game, the map is locked, so
  // ShowPage() hasn't opened it.
  bool isMapLocked = !_mainPopup->SelectedPage();
  if (isMapLocked) _mainPopup->ShowPage<MainHomePage>();
}

// Opens the map, and then the popup from which the player started his battle.
void MainController::OpenPopupOnMap(ForceOpen forceOpen) {
  Done onOpened = [this] { run(EndOpenPage()); };
  Done openMapAgain = [this, onOpened] { MapSelectPage(onOpened); };

  OpenMapIfUnlocked(/*onPopupClosed=*/openMapAgain);
  OpenMain = OpenMainType::home;
  (this->*forceOpen)(onOpened);
}

// Opens the home page, and then the popup from which the player started his battle.
void MainController::OpenPopupAtHome(ForceOpen forceOpen) {
  Done onOpened = [this] { run(EndOpenPage()); };

  OpenMain = OpenMainType::home;
  HomeSelectPage([this, forceOpen, onOpened] {
    PlayMenuMusic();
    (this->*forceOpen)(onOpened);
  });
}

void MainController::PlayMenuMusic() {
  if (SoundManager::IsPlayMusic(AppSounds::MainMusic)) return;
  SoundManager::PlayMusic(AppSounds::MainMusic, musicFadeSeconds);
}

// Opens the popups that appear automatically, one after the other.
Task<> MainController::EndOpenPage() {
  auto menu = _mainPopup;
  auto mayOpenPopups = [&] { return menu && !IsSigningIn(); };  // the old menu stays open while the game signs in

  // The loading overlay covers the page until all of its pictures are painted. No popup may appear before that.
  if (menu && ScreenLoading::IsShown()) co_await untilPainted();
  if (!mayOpenPopups()) co_return;
  PlayMenuMusic();

  using Step = Task<> (MainController::*)();
  constexpr Step steps[] = {&MainController::StartOpenQuest, &MainController::StartOffers,
                            &MainController::StartPlayMarket,  // asks the player to connect an account
                            &MainController::StartGameRate};
  for (Step step : steps) {
    co_await Succeeds((this->*step)());  // if a step fails, the next one follows anyway
    if (!mayOpenPopups()) co_return;  // for example because the player has started a battle
  }

  menu->EndOpenAfterStart();  // starts the guide and the event banner
  ShowAnnounce();
  if (_isStateOld) run(Refresh());  // the state has become old while the menu was opening
}

Task<> MainController::StartOpenQuest() {
  if (!_mainData->quests_open) co_return;

  StartQuestPopupAction();
  _mainData->quests_open = false;
  co_await OpenQuests();
}

// Shows first the offers that stay until the player declines them, and then those with a timer. If he follows an
// offer to another screen, the remaining offers are skipped.
Task<> MainController::StartOffers() {
  SaveOfferSettingData::Instance()->DeleteOldOffers(_mainData->ServerTime());
  auto showOffers = [](const Done& done) {
    auto showScreenOffers = [done] { OfferController::ShowScreenOffers(done); };
    OfferController::ShowOnceOffers(showScreenOffers);
  };
  co_await untilCalled(showOffers);
}

// Asks the player to sign in to the game service of the phone's app store, unless he has done so.
Task<> MainController::StartPlayMarket() {
  if (GameCenter::IsSigned()) co_return;

  // The game asks once every 50 levels. WasShownPlayMarket() returns true until the next question is due. When it
  // is due, the call also stores that the player has been asked.
  bool isQuestionDue = !SaveSettingData::Instance()->WasShownPlayMarket(_mainData->profile->level);
  if (!isQuestionDue) co_return;

  auto popup = PopupManager::Open<PlayMarketPopup>();
  if (!popup) co_return;

  // When the player has connected his account, the popup stays open and offers to disconnect it.
  auto connect = [settings = _settingController](const Done& complete) { settings->OnCheckAccount(complete); };
  auto disconnect = [settings = _settingController](const Done& complete) { settings->OnClickDissconnect(complete); };
  popup->Init(connect, disconnect);
  co_await popup->CloseTask();
}

// Asks the player to rate the game when he reaches a certain level. He is asked only once.
Task<> MainController::StartGameRate() {
  auto& save = *SaveSettingData::Instance();
  bool hasReachedLevel = _mainData->profile->level == AppSettings::Global()->app_rate_level;
  if (!hasReachedLevel || save.isShowRate) co_return;

  save.SaveShowRate();
  co_await RateController::OpenRate();
}

// Shows the announcement that the server has sent with the player's state, if any. Announcements appear only on
// the home page. If another page is open, the announcement is shown when the player returns to the home page.
void MainController::ShowAnnounce() {
  bool isHomePage = _mainPopup->SelectedPage() == _mainPopup->GetPage<MainHomePage>();
  if (!isHomePage) return;

  auto news = _mainData->server_announce;
  if (!news) return;
  if (_mainData->profile->level < AppSettings::Global()->server_announces_open_level) return;
  auto notification = NotificationSetting::Get(news);
  if (!notification) return;

  bool isAboutPlayer = news->prf_id == _mainData->profile->id;
  Announce::Show(notification, isAboutPlayer);
  _mainData->server_announce = nullptr;  // so that it isn't shown again
}
