// Tests the way from the login to the main menu with a real server: what can go wrong on the way, and which requests
// the menu sends.
#include <gtest/gtest.h>

#include "engine/device/device.h"
#include "engine/draw/label.h"
#include "engine/draw/screen.h"
#include "engine/template/template.h"
#include "engine/ui/button.h"
#include "game/battle/battle_controller.h"
#include "game/battle/match/match_level_progress_slot.h"
#include "game/clans/main_clan_page.h"
#include "game/config/app_settings.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/application_pause.h"
#include "game/core/big_digit_format.h"
#include "game/hero/sheet/main_hero_page.h"
#include "game/map/main_map_page.h"
#include "game/map/tower/tower_controller.h"
#include "game/net/server_hooks.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_server_data.h"
#include "game/settings/setting_controller.h"
#include "game/shell/main_controller.h"
#include "game/shell/menu/home_page_anim.h"
#include "game/shell/menu/main_home_page.h"
#include "game/shell/menu/main_popup.h"
#include "game/shell/start/download_popup.h"
#include "game/shop/offers/offer_popups.h"
#include "game/shop/shelves/shop_popup_page.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"
#include "tests/online.h"

namespace {
struct MainMenu : testing::Test {
  MainMenu() {
    ResetSingletons();
    Device::reset();
    EventController::OpenMenuAction.add(
        [this](OpenMenuStatData& data) { opened.push_back(data.tab_id + " " + data.reason); });
  }
  ~MainMenu() override {
    EventController::OpenMenuAction.clear();
    EventController::UpgradeHeroAction.clear();
    EventController::BattleCurrencyAction.clear();
    PopupManager::CloseAll();
    SingletonComponents::DestroyAll();
    ResetSingletons();
  }

  Profile& player() { return *server.player.main.profile; }
  void StartGame() {
    scene = Template("Prefabs/StartScene").instantiate(Screen::current().canvas());
    frames.pass(4);
  }
  Ref<MainPopup> Menu() { return PopupManager::Get<MainPopup>(); }
  bool IsLoading() { return Scene::current().root().find("screenPanel")->isActive(); }
  Ref<ConfirmPopup> Question() { return PopupManager::Get<ConfirmPopup>(); }
  // Taps the button that agrees to the open question.
  void Agree() {
    Question()->object().find("_freeButton")->get<Button>()->onClick();
    frames.pass(3);
  }
  template <class Page>
  void OpenPage() {
    Menu()->ShowPage<Page>();
    frames.pass(1);
  }
  template <class Page>
  bool IsOnPage() {
    return dynamic_cast<Page*>(Menu()->SelectedPage().get());
  }
  bool Sees(const Text& text) {
    for (const auto& label : Scene::current().root().all<Label>())
      if (label->text().find(text) != Text::npos) return true;
    return false;
  }

  FreshData data;
  Frames frames;
  GameServer server;
  Online online{server};
  Ref<SceneObject> scene;
  List<Text> opened;  // the pages that were reported to analytics
};
}  // namespace

TEST_F(MainMenu, LeadsANewPlayerHome) {
  StartGame();
  EXPECT_TRUE(IsOnPage<MainHomePage>());
  EXPECT_FALSE(IsLoading());
  EXPECT_EQ(opened, (List<Text>{"home start"}));

  auto login = server.received("/auth/android");
  ASSERT_EQ(login.size(), 1u);
  List<Text> sent;
  for (const auto& [name, value] : login[0].fields) sent.push_back(name);
  EXPECT_EQ(sent, (List<Text>{"auth_id", "lang", "version"}));
  EXPECT_EQ(Device::current().ads.user, Device::current().id());
  EXPECT_EQ(server.received("/main/set_apns_token").size(), 1u);
  EXPECT_EQ(GlobalSettingData::StartGameCount(), 1);

  // After a long absence, the client logs in again, but it doesn't send its token for push messages again.
  ApplicationPause::Instance().GameReset();
  frames.pass(3);
  EXPECT_TRUE(IsOnPage<MainHomePage>());
  EXPECT_EQ(server.received("/auth/android").size(), 2u);
  EXPECT_EQ(server.received("/main/set_apns_token").size(), 1u);
  EXPECT_EQ(GlobalSettingData::StartGameCount(), 1);

  // From now on, another player uses this device.
  MainController::Instance().ResetScena();
  frames.pass(3);
  EXPECT_EQ(server.received("/main/set_apns_token").size(), 2u);
}

TEST_F(MainMenu, NewsOfOthersWaitsUntilThePlayerComesHome) {
  server.order("level 30");
  StartGame();
  auto& news = MainServerData::Own()->server_announce;
  news = make<AnnounceData>(AnnounceData{.prf_id = "9", .nick = "Tartail", .keyword = "camp_level", .value = "54"});
  OpenPage<ShopPopupPage>();
  EXPECT_TRUE(news);
  EXPECT_FALSE(Sees("Tartail"));
  OpenPage<MainHomePage>();
  EXPECT_FALSE(news);
  EXPECT_TRUE(Sees("Tartail"));
}

// The client logs in again while the new menu is still hidden behind the loading screen. The loading screen must stay
// until the next menu is ready.
TEST_F(MainMenu, AMenuThatIsStillBeingPaintedLeavesTheOverlayToAReload) {
  Template("Prefabs/StartScene").instantiate(Screen::current().canvas());
  for (int frame = 0; frame < 600 && !Menu(); ++frame) frames.run(1);
  ASSERT_TRUE(Menu() && IsLoading());
  server.script("/auth/android", {.delay = 2});
  ApplicationPause::ReloadAction();
  frames.pass(1);
  EXPECT_TRUE(IsLoading());
  frames.pass(4);
  EXPECT_TRUE(IsOnPage<MainHomePage>());
  EXPECT_FALSE(IsLoading());
}

// Starts a battle and stops it after one frame, then another one after two frames, and so on, until a battle has
// been set up completely. A battle stops because the server has dropped it, or because the game restarts.
TEST_F(MainMenu, ABattleCanBeCalledOffInEveryFrameOfItsSetUp) {
  StartGame();
  List<Text> exceptions;
  auto listening = listenToLog([&](LogLevel level, const Text& line) {
    if (level == LogLevel::exception) exceptions.push_back(line);
  });

  for (bool restartsGame : {false, true}) {
    bool isSetUp = false;
    for (int framesInBattle = 0; !isSetUp; ++framesInBattle) {
      server.order("set main.energy.count 30");
      run(MainController::Instance().OnClickBattle());
      for (int frame = 0; frame < 60 && !MainController::IsBattle; ++frame) frames.run(1);
      ASSERT_TRUE(MainController::IsBattle);

      frames.run(framesInBattle);
      isSetUp = !IsLoading();
      if (restartsGame) ApplicationPause::ReloadAction();
      else ServerHooks::PartyExpired();

      frames.pass(3);
      ASSERT_TRUE(Menu() && !IsLoading() && !MainController::IsBattle) << restartsGame << " " << framesInBattle;
    }
  }
  EXPECT_EQ(exceptions, List<Text>());
}

TEST_F(MainMenu, ALanguageFromTheCommandLineReplacesThatOfTheSavedPlayer) {
  player().lang = "DE";
  Const::chosenLanguage = "EN";
  StartGame();
  EXPECT_EQ(MainServerData::Own()->profile->lang, "EN");
}

TEST_F(MainMenu, AsksAgainWhenTheLoginFails) {
  server.script("/auth/android", ScriptedAnswer::error("authorization_failed"), 2);
  StartGame();
  ASSERT_TRUE(Question());
  EXPECT_FALSE(IsLoading());
  Agree();
  ASSERT_TRUE(Question());
  Question()->Close();  // closing the popup in any way means another try
  frames.pass(3);
  EXPECT_FALSE(Question());
  EXPECT_TRUE(IsOnPage<MainHomePage>());
  EXPECT_EQ(server.received("/auth/android").size(), 3u);
}

TEST_F(MainMenu, AFailedLoadNeverLocksThePlayerOut) {
  server.script("/main", ScriptedAnswer::error("server_error"));  // first a request fails, then a step of the client
  int fails = 1;
  // Create the TowerController now, because it sets IsAvailable.Tower. Otherwise it would replace the test's callback.
  TowerController::Instance();
  IndicatorController::IsAvailable.Tower = [&]() -> bool {
    return fails-- > 0 ? throw std::runtime_error("no stairs") : false;
  };
  StartGame();
  for (int i = 0; i < 2; ++i) {
    ASSERT_TRUE(Question()) << i;
    EXPECT_FALSE(IsLoading());
    Agree();
  }
  EXPECT_TRUE(IsOnPage<MainHomePage>());
  EXPECT_FALSE(IsLoading());
  IndicatorController::IsAvailable = {};
}

// The game restarts three times, each time before the last start has ended. Only the third start may open a menu.
TEST_F(MainMenu, ASecondStartTakesTheFirstOnesPlace) {
  StartGame();
  List<Text> lines;
  auto listener = listenToLog([&](LogLevel, const Text& line) {
    if (line.starts_with("Open: ")) lines.push_back(line);
  });
  server.script("/auth/android", {.delay = 1}, 2);
  server.script("/main", {.delay = 1}, 0);
  auto& controller = MainController::Instance();
  controller.Initialization();
  frames.pass(0.5);
  controller.Initialization();
  frames.pass(1.5);  // the login is done, and the state is being loaded
  controller.InitMain();
  frames.pass(4);
  EXPECT_EQ(lines, (List<Text>{"Open: MainPopup"}));
  EXPECT_TRUE(IsOnPage<MainHomePage>());
  EXPECT_FALSE(IsLoading());
  EXPECT_FALSE(Scene::current().root().find("lockPanel")->isActive());
}

// The game restarts while the popup of the quests is open. The next popups in the queue belong to the old menu,
// so they must not open.
TEST_F(MainMenu, StartPopupsEndWithTheirMenu) {
  server.player.main.quests_open = true;
  StartGame();
  server.player.main.quests_open = false;
  ASSERT_NE(PopupManager::GetLastPopup(), Ref<Popup>(Menu()));
  server.script("/main", {.delay = 2});
  MainController::Instance().ResetScena();
  frames.pass(1);
  EXPECT_FALSE(Menu());
  EXPECT_TRUE(IsLoading());
  frames.pass(3);
  EXPECT_TRUE(IsOnPage<MainHomePage>());
}

TEST_F(MainMenu, TabsOpenTheirPagesOnceThePlayerHasComeFarEnough) {
  player().level = 4;
  StartGame();
  PopupManager::CloseAll({Menu()});
  opened.clear();
  OpenPage<MainHomePage>();
  OpenPage<MainMapPage>();
  EXPECT_TRUE(Sees("Opens at level 8."));
  OpenPage<ShopPopupPage>();
  EXPECT_TRUE(Sees("Opens at level 5."));
  EXPECT_TRUE(IsOnPage<MainHomePage>());
  EXPECT_EQ(opened, List<Text>());
  EXPECT_EQ(server.received("/globalmap").size(), 0u);

  player().level = 8;
  MainController::Instance().InitMain();
  frames.pass(2);
  opened.clear();
  OpenPage<MainMapPage>();
  EXPECT_TRUE(IsOnPage<MainMapPage>());
  EXPECT_FALSE(Menu()->GetPage<MainHomePage>()->IsShow());
  OpenPage<ShopPopupPage>();
  OpenPage<MainMapPage>();
  OpenPage<MainClanPage>();
  OpenPage<MainHeroPage>();
  EXPECT_EQ(opened, (List<Text>{"map tap", "shop tap", "map tap", "clan tap", "hero tap"}));
  EXPECT_EQ(server.received("/globalmap").size(), 1u);  // the second time, the answer was cached
  EXPECT_EQ(server.received("/hero").size(), 1u);

  auto intro = Menu()->object().first<HomePage_Anim>(true);
  EXPECT_TRUE(intro->HasOpeningEnded());
  Menu()->ShowPage<MainHomePage>();
  EXPECT_FALSE(intro->HasOpeningEnded());  // it plays each time the page opens
}

TEST_F(MainMenu, StagesShowTheWayThroughTheLocation) {
  player().level = 23;
  StartGame();
  List<Text> stages;
  for (const auto& slot : Menu()->object().all<MatchLevelProgressSlot>()) stages.push_back(nameOf(slot->SlotState()));
  EXPECT_EQ(stages, (List<Text>{"done", "done", "present", "normal", "normal", "normal", "normal", "normal", "normal",
                                "normal"}));
}

TEST_F(MainMenu, UpgradesCostCoinsAndStopAtThePlayersLevel) {
  player().level = 2;
  StartGame();
  auto& own = *MainServerData::Own()->profile;
  List<Text> reported;
  EventController::UpgradeHeroAction.add([&](UpgradeHeroStatData& data) {
    reported.push_back(fmt::format("{} {} {}", data.stat_name, data.level, data.value));
  });
  auto press = [&](const char* row) {
    auto button = Menu()->object().find(row)->find("upgrageButton")->get<Button>();
    button->onClick();
    frames.pass(1);
  };

  uint64_t coinsBefore = own.coins;
  uint64_t price = own.health_up_coins;
  uint64_t healthAfter = own.health_upgraded;
  press("_hitpointUpgradeRow");
  EXPECT_EQ(own.coins, coinsBefore - price);
  EXPECT_EQ(own.health, healthAfter);
  EXPECT_EQ(player().coins, own.coins);
  EXPECT_EQ(reported, (List<Text>{fmt::format("hp 2 {}", healthAfter)}));

  // The next upgrade needs a higher level, so the client doesn't even ask for it.
  press("_hitpointUpgradeRow");
  EXPECT_TRUE(Sees("Opens at level 3."));
  EXPECT_EQ(server.received("/hero/upgrade_health").size(), 1u);
}

TEST_F(MainMenu, ARefusedBattleLeavesThePlayerInTheMenu) {
  StartGame();
  auto menu = Menu();
  auto& controller = MainController::Instance();
  server.script("/battle/play/", ScriptedAnswer::error("no_energy"), 2);
  run(controller.OnClickBattle());
  frames.pass(1);
  EXPECT_EQ(Menu(), menu);
  EXPECT_FALSE(IsLoading());

  // If the menu closes before the server has refused the battle, a new menu must open.
  run(controller.OnClickBattle());
  menu->Close();
  frames.pass(2);
  EXPECT_TRUE(IsOnPage<MainHomePage>());
  EXPECT_FALSE(IsLoading());
}

// After a battle, the menu opens on the page from which the battle was started. The arena is on the map.
TEST_F(MainMenu, ABattleOfTheArenaLeadsBackToTheMap) {
  server.order("level 27");
  StartGame();
  PopupManager::CloseAll({Menu()});
  List<int64_t> tickets;
  EventController::BattleCurrencyAction.add([&](BattleCurrencyStatData& data) { tickets.push_back(data.value); });
  server.script("/battle/pvp_play", {.body = R"({"skin": "male", "skin_opp": "male", "battle_data": {"level": 3}})"},
                0);
  auto& controller = MainController::Instance();

  // Starts a battle against this rival and leaves it at once.
  auto fight = [&](const Text& rival) {
    run(controller.OnClickBattlePVP(rival));
    frames.pass(0.5);
    EXPECT_FALSE(Menu());
    EXPECT_FALSE(IsLoading());
    BattleController::Instance->OnExit();
    frames.pass(2);
  };
  fight("17");
  EXPECT_TRUE(IsOnPage<MainMapPage>());
  EXPECT_EQ(controller.OpenMain, MainController::OpenMainType::home);  // for the next menu

  // A battle against the arena's master costs no tickets.
  fight(AppSettings::Global()->ArenaMasterId());
  EXPECT_EQ(tickets, (List<int64_t>{-AppSettings::Global()->arena_play_tickets, 0}));
  EXPECT_EQ(server.received("/battle/pvp_play")[0].field("id"), "17");

  // The arena's season has ended during the battle. This is shown first, and then the menu opens on the home page.
  server.player.main.last_arena_season = make<LastArenaSeason>();
  server.player.main.last_arena_season->season = 4;
  fight("17");
  ASSERT_TRUE(Sees("Season 4 is over"));
  input.tap(Screen::current().pixels() / 2);
  frames.pass(2);
  EXPECT_TRUE(IsOnPage<MainHomePage>());
}

TEST_F(MainMenu, LeaderboardAwardsComeBeforeTheMenu) {
  for (const char* board : {"wins_day", "nobody_knows", "stars_day"}) {
    auto win = make<TopWin>();
    win->type_ = "top_win";
    win->keyword = board;
    win->place = 1;
    win->ruby = 20;
    server.player.main.top_wins.push_back(win);
  }
  StartGame();
  EXPECT_FALSE(Menu());
  EXPECT_FALSE(IsLoading());
  for (const char* board : {"wins", "stars"}) {
    ASSERT_TRUE(Sees(Text("Place 1 – most ") + board + " in a day"));
    input.tap(Screen::current().pixels() / 2);
    frames.pass(2);
  }
  ASSERT_TRUE(Sees("60"));  // one screen for the sum of all rubies
  input.tap(Screen::current().pixels() / 2);
  frames.pass(3);
  EXPECT_TRUE(IsOnPage<MainHomePage>());
}

// The game starts with an award for a first place, before the menu opens. Then it must show all waiting offers,
// although no menu is open behind them.
TEST_F(MainMenu, AllOneTimeOffersComeBeforeTheMenu) {
  server.order("level 25");
  server.order("offers on");
  server.order("offer 3");
  auto win = make<TopWin>();
  win->type_ = "top_win";
  win->keyword = "wins_day";
  win->place = 1;
  win->ruby = 20;
  server.player.main.top_wins.push_back(win);
  StartGame();
  for (int tap = 0; tap < 2; ++tap) {
    input.tap(Screen::current().pixels() / 2);
    frames.pass(2);
  }
  std::set<int> offers;
  while (offers.size() < 5) {
    auto offer = PopupManager::Get<OfferOncePopup>();
    if (!offer) break;

    EXPECT_FALSE(Menu());
    offers.insert(offer->OfferId);
    offer->SkipAction();
    frames.pass(1);
  }
  EXPECT_EQ(offers.size(), 2u);
  EXPECT_TRUE(Menu());
}

// During maintenance, the player must see that the server is closed, whatever popup was about to open.
TEST_F(MainMenu, MaintenanceEndsEverythingElse) {
  const auto closed = ScriptedAnswer::error("maintenance");
  auto expectMessage = [&](const char* what) {
    frames.pass(3);
    auto message = PopupManager::Get<DownloadPopup>();
    ASSERT_TRUE(message) << what;
    EXPECT_TRUE(message->object().find("_loadRetrySwitch")->isActive()) << what;
    EXPECT_EQ(PopupManager::GetLastPopup(), Ref<Popup>(message)) << what;
    EXPECT_FALSE(IsLoading() || Menu()) << what;
  };

  server.player.main.quests_open = true;
  server.script("/quests", closed);
  StartGame();
  expectMessage("quests that come up by themselves");
  server.player.main.quests_open = false;

  auto& controller = MainController::Instance();
  auto comeBack = [&] {
    controller.Initialization();
    frames.pass(4);
    ASSERT_TRUE(IsOnPage<MainHomePage>());
  };

  comeBack();
  server.script("/battle/play/", closed);
  run(controller.OnClickBattle());
  expectMessage("a battle");

  comeBack();
  server.script("/hero/user_profile", closed);
  MainController::OpenProfile("17");
  expectMessage("somebody else's sheet");
  comeBack();
}

// Refresh() loads the player's state again. The menu and an open popup must stay, and show the new values.
TEST_F(MainMenu, TheStateIsRefreshedUnderThePlayersHands) {
  server.order("level 12");
  StartGame();
  PopupManager::CloseAll({Menu()});
  auto& controller = MainController::Instance();
  auto menu = Menu();
  auto own = MainServerData::Own();
  auto question = PopupManager::Open<ConfirmPopup>();
  bool isQuestionFresh = false;
  question->SetRefresh([&] { isQuestionFresh = true; });
  server.order("set main.profile.coins 7654321");
  server.order("set main.my_top_place 17");

  // If two callers want a refresh at the same time, the state is loaded once.
  auto countLoads = [&] { return server.received("/main").size(); };
  size_t loadsBefore = countLoads();
  bool isRefreshed = false;
  run([](this auto, bool* isRefreshed) -> Task<> {
    co_await MainController::Instance().Refresh();
    *isRefreshed = true;
  }(&isRefreshed));
  ServerHooks::StateIsOld();
  frames.pass(1);
  EXPECT_EQ(countLoads(), loadsBefore + 1);
  EXPECT_TRUE(isRefreshed && isQuestionFresh && question);
  EXPECT_FALSE(IsLoading());
  EXPECT_EQ(Menu(), menu);
  EXPECT_EQ(MainServerData::Own(), own);
  EXPECT_EQ(own->profile->coins, 7654321u);
  question->Close();
  frames.pass(1);
  EXPECT_TRUE(Sees("17") && Sees(BigDigitFormat::Get(7654321))) << "the page and its counters";

  // The server sends the result of an arena season only once. So a refresh must show it, as the start of the game
  // does.
  server.player.main.last_arena_season = make<LastArenaSeason>();
  server.player.main.last_arena_season->season = 4;
  run(controller.Refresh());
  frames.pass(1);
  EXPECT_TRUE(Sees("Season 4 is over"));

  // StateIsOld() reports a change of the player's state in the server. The menu is already loading the state,
  // maybe without this change. So the client must load the state a second time.
  PopupManager::CloseAll();
  loadsBefore = countLoads();
  controller.InitMain();
  ServerHooks::StateIsOld();
  frames.pass(4);
  EXPECT_EQ(countLoads(), loadsBefore + 2);
}
