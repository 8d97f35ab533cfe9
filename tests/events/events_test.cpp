// Tests the events in the running game: when time passes, when one event follows another, and when the server
// fails. docs/server.md lists the orders for the server, such as "hunt 2".
#include "game/core/analytics/event_controller.h"
#include "game/core/content/addressables_utility.h"
#include "game/events/event_award_screens.h"
#include "game/events/game_event_controller.h"
#include "game/events/hunt/hunt_controller.h"
#include "game/events/hunt/hunt_extra_pages.h"
#include "game/events/hunt/hunt_popup.h"
#include "game/events/hunt/hunt_server_data.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/shop/shop_requests.h"
#include "game/ui/popups/popup_loader.h"
#include "game/ui/resources/resource_bar.h"
#include "tests/events/event_screen.h"

namespace {
struct Events : EventScreen {
  void OpenEvent() { Play("tap _bannerEventLoader/_huntButton|wait HuntPopup"); }
  static bool KnowsHunt() { return PopupLoader::Instance().Find(HuntPopup::type()); }
};
}  // namespace

TEST_F(Events, OneLevelTooLowShowsALockAndFetchesNothing) {
  Start("level 17|until hunt inprogress");
  Play("gone _bannerEventLoader/BannerEvent|tap _lockButton|see This event opens at level 18.");
  EXPECT_FALSE(GameEventController::IsAvailable || GameEventController::EventInfo());
  EXPECT_FALSE(IndicatorController::IsSignal<EventFreeJoinSignal>());
  Reload("level 18");
  Reload("until hunt inprogress");  // some weeks pass until the next hunt
  Play("gone _lockButton|wait _bannerEventLoader/_indicator");
  EXPECT_TRUE(IndicatorController::IsSignal<EventFreeJoinSignal>());
}

TEST_F(Events, TheNextOneShowsNothingOfTheLast) {
  Start("level 27|until hunt inprogress");
  auto first = GameEventController::EventInfo();
  Reload("skip 5");  // seconds
  EXPECT_EQ(GameEventController::EventInfo(), first);
  EXPECT_TRUE(KnowsHunt());

  Reload("until spin_mothership announce");
  EXPECT_NE(GameEventController::EventInfo(), first);
  EXPECT_FALSE(KnowsHunt());
  Reload("until hunt_2 inprogress");
  OpenEvent();
  Play("see HARBOUR IRONS");  // the artefact of the event `hunt_2`
}

// An event has pictures and templates of its own. Here the event ends before they have been downloaded.
TEST_F(Events, WhatIsDownloadedAfterTheEndOfItsEventIsDropped) {
  Start("level 5");
  auto asset = makeObject<EventAsset>();
  auto late = share(asset->GetInfoTask("GameEvents/hunt", {}, nullptr));
  ASSERT_FALSE(late.isDone());
  asset->Clear();
  Play("pass 1");
  EXPECT_TRUE(late.isDone());
  EXPECT_FALSE(asset->Info() || KnowsHunt());
}

TEST_F(Events, AFailedDownloadLeavesTheGamePlayableAndIsTriedAgain) {
  server.script("/download/Prefabs/Events/Hunt.bundle", {.body = "", .status = 500}, 100);
  Start("level 27|until hunt inprogress");
  Play("pass 10|gone _bannerEventLoader|tap heroTab|wait HeroPage|tap homeTab|pass 1.5");
  bool isBack = false;
  GameEventController::Open([&] { isBack = true; });
  Play("tap _bannerCalendarLoader/_huntButton|wait AdventCalendarPopup");
  EXPECT_TRUE(isBack);

  server.clearScripts();
  Reload("skip 1");
  OpenEvent();
}

TEST_F(Events, TheOpenWindowFollowsThePhases) {
  Start("level 27|until hunt_2 ending -30|hunt 2");
  OpenEvent();
  Play("wait HuntBattlePage|pass 38|wait _endSwitch|gone battleTab|tap chestTab|wait HuntChestPage");
  EXPECT_EQ(server.received("/hunt").size(), 2u) << "after the end, the client must ask for the boxes again";

  // Now the last state of the event ends, too. HuntStateUpdate calls both functions when the time of a state ends.
  Mine().current_event->SetNexState();
  Mine().current_event->StateTimerAction();
  Play("gone HuntPopup|wait MainHomePage|gone _bannerEventLoader/BannerEvent");
  EXPECT_FALSE(IndicatorController::IsSignal<EventNewChestSignal>());
}

TEST_F(Events, ANewStateWithoutTheEventClosesItsWindow) {
  Start("level 27|until hunt ending");
  OpenEvent();
  server.order("skip 86400");  // the client's own timer doesn't notice that the event is over
  run(MainController::Instance().Refresh());
  Play("gone HuntPopup|wait MainHomePage");
}

TEST_F(Events, TheEndOfTheAnnouncementKeepsOneWindowAndClosesItOnce) {
  Start("level 27|until hunt inprogress -10");
  int closed = 0;
  GameEventController::Open([&] { ++closed; });
  Play("wait _announceSwitch|gone _menuSwitch");
  EXPECT_TRUE(server.received("/hunt").empty());
  Play("wait _JoinButton 15|tap closeButton|gone HuntPopup");
  EXPECT_EQ(closed, 1);
}

// The player's run in the hunt expires while the popup about another player hides the event's popup. Afterwards
// the player must be able to join again.
TEST_F(Events, ARunThatExpiresCanBeJoinedAgain) {
  Start("level 27|hunt 5|pick damage 2|set long_round.has_tried true|until run_over -20");
  OpenEvent();
  Visit("30");
  Play(
      "pass 21|tap closeButton|tap _JoinButton|wait HuntBuffsSelectPopup|tap _selectButton|tap closeButton|wait "
      "crab/_battleButton");
  EXPECT_EQ(HuntServerData::Own()->Buffs.size(), 1u);
}

TEST_F(Events, ARefusedPickOrBoxLetsThePlayerLeave) {
  Start("level 27|champion 2");  // unlike "hunt 2", this lets the player choose a buff
  server.script("/hunt/select_buff", ScriptedAnswer::error("busy"), 100);
  server.script("/hunt/box_open", ScriptedAnswer::error("busy"), 100);
  Play(
      "tap _bannerEventLoader/_huntButton|wait HuntBuffsSelectPopup|gone closeButton|tap _selectButton|tap "
      "closeButton");
  Play("tap HuntPopup/_battleButton|wait BattleMatchPopup 20");
  bool isBack = false;
  HuntController::Instance().OpenChestPopupFromBattle([&] { isBack = true; });
  Play("wait HuntChestPopup|gone closeButton|tap _openButton|tap closeButton");
  EXPECT_TRUE(isBack);
}

TEST_F(Events, PurchasesAreReportedAtTheirPrices) {
  Start("level 27|champion 5|give hunt_tokens:100;ruby:1000");
  Text bought;
  EventController::VirtualCurrencyPayment.add(
      scene.get(), [&](VirtualBuyStatData& buy) { bought += fmt::format("{} {}|", buy.currency, buy.price); });
  Play(
      "tap _bannerEventLoader/_huntButton|tap _resetButton|tap _selectButton|tap _buyButton|tap closeButton|tap "
      "_debuffButton");
  Play("tap _buyTokenButton|tap AwardScreen|tap chestTab|tap _buyPackButton|wait AwardScreen");

  const Text otherBuffs = "hunt_tokens 5|";  // _resetButton
  const Text secondBuff = "hunt_tokens 10|";  // _buyButton
  const Text weakerBoss = "hunt_tokens 15|";  // _debuffButton
  const Text tokens = "ruby 30|";  // _buyTokenButton
  const Text tenBoxes = "ruby 400|";  // _buyPackButton
  EXPECT_EQ(bought, otherBuffs + secondBuff + weakerBoss + tokens + tenBoxes);
}

TEST_F(Events, ALeaderboardIsAskedForOnceUntilABoxChangesIt) {
  Start("level 27|hunt 1|give ruby:100|prize coins:5");
  OpenEvent();
  Play("tap topsTab|see opened today|tap battleTab|tap topsTab|see opened today");
  EXPECT_EQ(server.received("/hunt/tops").size(), 1u);
  Play(
      "tap chestTab|tap _buyButton|wait AwardScreen|tap AwardScreen|pass 3|tap AwardScreen|tap topsTab|see opened "
      "today");
  EXPECT_EQ(server.received("/hunt/tops").size(), 2u);
}

TEST_F(Events, ALeaderboardThatDoesNotLoadLeavesNoPrizesOfTheLast) {
  Start("level 27|hunt 1");
  OpenEvent();
  Play("tap topsTab|see opened today|wait _podiumPrizes");
  server.script("/hunt/tops", ScriptedAnswer::error("busy"));
  Play("tap _topMenu/_buttons#2|pass 1|gone _podiumPrizes|gone _prizes");
  EXPECT_EQ(server.received("/hunt/tops").size(), 2u);
}

// The chest costs bells (`hunt_trophy`). The player's state has no field for them, so the client always
// counts 0. That is why the button opens the popup that sells bells.
TEST_F(Events, TheShopPagePricesASpecialChestInBells) {
  Start("level 27|hunt 1");
  run(ShopServerData::Request());
  run(AddressablesUtility::DownloadAsync<Template>("Prefabs/Events/Hunt/ShopPage"));
  OpenEvent();
  auto page =
      TemplateOf<HuntShopPage>("Prefabs/Events/Hunt/ShopPage").instantiate(PopupManager::GetLastPopup()->object());
  auto chest = ShopServerData::Own()->chests_special.front();
  page->Init(chest);
  page->Show(true);
  EXPECT_TRUE(PopupManager::Counters().has(ResourceType::hunt_trophy));
  Play("gone HuntChestBanner/_buyPackButton|pass 1|tap HuntChestBanner/_buyButton|wait BuyHuntTrophyPopup");
}

TEST_F(Events, TheScreenForGoldPartsTellsWhenItsBarIsFullAndPassesOtherAwardsOn) {
  Start("level 27|give gold_parts:25");  // the bar of this screen is full at 20
  int passedOn = 0;
  PopupManager::Open<ScreenMeteoritePopup>()->Init(make<AwardItem>(AwardType::coins, 5), [&] { ++passedOn; });
  EXPECT_EQ(passedOn, 1);
  Play("gone ScreenMeteoritePopup");
  PopupManager::Open<ScreenMeteoritePopup>()->Init(make<AwardItem>(AwardType::gold_parts, 12), [&] { ++passedOn; });
  Play("pass 2.5|see +12|wait _completeSwitch|tap _glovesSlot|see TENTH-ROUND GLOVES|tap closeButton|tap AwardScreen");
  EXPECT_EQ(passedOn, 2);
}

TEST_F(Events, TheCalendarsBoosterCountsOnceAndAFailedDayStaysOpen) {
  Start("level 12|set main.advent.collected 1,2,4,5,6,7,8,9,10,11,12,13,14,15");
  auto boosters = [] {
    int64_t count = 0;
    for (const auto& booster : Mine().boosters) count += booster->count;
    return count;
  };
  auto before = boosters();
  EXPECT_TRUE(IndicatorController::IsSignal<EventCalendarSignal>());
  server.script("/main/advent_collect", ScriptedAnswer::error("busy"));
  Play(
      "tap _bannerCalendarLoader/_huntButton|wait day2/_switchComplete|wait day16/_switchClose|tap day3/_button|pass "
      "1|gone AwardScreen");
  Play("tap day3/_button|tap AwardScreen|wait day3/_switchComplete");
  EXPECT_EQ(boosters(), before + 1);
  EXPECT_FALSE(IndicatorController::IsSignal<EventCalendarSignal>());
}
