// Tests the event maps and the spin event in the running game.
#include <ranges>

#include "engine/draw/image.h"
#include "game/core/analytics/event_controller.h"
#include "game/events/event_info.h"
#include "game/events/game_event_controller.h"
#include "game/events/moon/event_map.h"
#include "game/events/moon/moon_answers.h"
#include "game/events/spin/roulette.h"
#include "game/events/spin/spin_answers.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/ui/resources/charge_resource_pad.h"
#include "game/ui/resources/resource_bar.h"
#include "tests/events/event_screen.h"

namespace {
struct EventMaps : EventScreen {
  void Begin(const Text& orders) { Start("level 27|until volcano inprogress|" + orders); }
  // MoonBattlePage is the page of every event map, not only of the event `moon`.
  void Open() { Play("tap _bannerEventLoader/_huntButton|wait MoonBattlePage"); }
  // Returns the state of each place as a letter: "w" won, "c" current, "a" ahead. The nine places of the map come
  // first, then the three places that need an event pass.
  static Text States() {
    Text states;
    for (const auto& place : Part("_mapPanel")->all<EventMapObject>()) {
      if (place->MapState() == EvenMapState::complete) states += 'w';
      else if (place->MapState() == EvenMapState::current) states += 'c';
      else states += 'a';
    }
    return states;
  }
};

struct SpinEvent : EventScreen {
  void Open(const Text& orders) {
    Start("level 27|until spin_moon inprogress|" + orders);
    Play("tap _bannerEventLoader/_huntButton|wait SpinMainPage");
  }
  static float Offset(int sector) { return Part("_prizeContainer")->find(std::to_string(sector))->position().x; }
  static int SectorAtCentre() {
    auto sectors = std::views::iota(0, 17);
    return *std::ranges::min_element(sectors, {}, [](int sector) { return std::abs(Offset(sector)); });
  }
  static bool IsLit(int sector) {
    return Part("_prizeContainer")->find(std::to_string(sector))->find("_activeBg")->isActiveSelf();
  }
};
}  // namespace

TEST_F(EventMaps, ThePlacesForOwnersOfAnEventPassCountOnlyWithAPass) {
  Begin("nodes 9 1");  // all nine common places are won, and the first of the three for owners of an event pass
  Open();
  EXPECT_EQ(States(), "wwwwwwwwwaaa");
  Play("wait _missionCompleteSwitch|wait _resetResourcePad|gone eventpass_2/_numberText");
  EXPECT_FALSE(journey.tryTap(*Part("eventpass_3")->find("_button"))) << "the panel lets touches through";
  Reload("give hunt_pass_common:1");
  Open();
  EXPECT_EQ(States(), "wwwwwwwwwwca");
  Play("gone _missionCompleteSwitch");
}

TEST_F(EventMaps, AnExpiredRunBeginsAtTheFirstPlaceAgain) {
  Begin("nodes 3|until run_over -20");
  Open();
  EXPECT_EQ(States(), "wwwcaaaaaaaa");
  Play("tap common_2/_button|gone MoonMapBattlePopup|pass 21|tap _JoinButton|tap AwardScreen|wait MoonBattlePage");
  EXPECT_EQ(States(), "caaaaaaaaaaa");
}

TEST_F(EventMaps, ARestartGivesTheWindowTheNewTime) {
  Begin("give ruby:60|nodes 2|until run_over -20");
  Open();
  Play("tap _resetButton|tap _priceButton|tap AwardScreen|pass 25|wait common_1/_indicator");
}

TEST_F(EventMaps, FailuresLeadBackToTheMenu) {
  Begin("nodes 0");
  server.script("/moon", ScriptedAnswer::error("busy"));
  int closed = 0;
  GameEventController::Open([&] { ++closed; });
  Play("pass 1|gone MoonPopup");
  EXPECT_EQ(closed, 1);
  Open();
  server.script("/battle/play/", {.body = R"({"no_event": true})"});
  Play(
      "tap common_1/_button|tap MoonMapBattlePopup/_battleButton|gone MoonMapBattlePopup|wait MainHomePage 20|gone "
      "BattleMatchPopup");
}

TEST_F(EventMaps, TicketsAreReportedWithWhatTheyCost) {
  Begin("give ruby:100|prize event_tickets:2");
  Text moves;
  EventController::BattleCurrencyAction.add(
      scene.get(), [&](auto& move) { moves += fmt::format("{} {}|", move.reason, move.value); });
  Play(
      "tap _bannerEventLoader/_huntButton|tap _JoinButton|tap AwardScreen|tap _buyResourceEventButton|tap AwardScreen");
  Play("tap chestTab|tap _buyButton|wait AwardScreen");
  EXPECT_EQ(moves, "free 10|buy 5|chest 2|");
  EXPECT_EQ(Mine().profile->event_tickets, 17u);
}

TEST_F(EventMaps, EveryEventLoadsALookOfItsOwnAndCanBeEntered) {
  Start("level 27|give ruby:200");
  for (Text key : {"moon", "hunt", "mothership", "bandits", "hunt_2", "deep_mine", "hunt_3", "zombie", "volcano"}) {
    SCOPED_TRACE(key);

    // The spin event: the player buys one spin.
    Reload("until spin_" + key + " inprogress");
    Play("tap _bannerEventLoader/_huntButton|wait SpinMainPage");
    server.order("prize coins:5");
    Play("tap _buyButton|wait AwardScreen|pass 1|tap AwardScreen|gone AwardScreen");

    // The event itself is a hunt or an event map. The player joins it.
    Reload("until " + key + " inprogress");
    Play("tap _bannerEventLoader/_huntButton|tap _JoinButton");
    if (key.starts_with("hunt")) {
      Play("tap _selectButton|tap closeButton|wait crab/_battleButton");
      continue;
    }
    Play("tap AwardScreen|wait MoonBattlePage");
    EXPECT_EQ(Part("_mapPanel")->first<Image>()->sprite().path(), "events/maps/" + key + "/ground");
    auto counter = ResourceBar::GetResourcePad(ResourceType::event_tickets)->IconTransform();
    EXPECT_EQ(counter->get<Image>()->sprite().path(), "resources/event_tickets_" + key);

    // The event's settings must describe the anomaly of each battle on its map.
    auto map = readAnswer<MoonPack>(server.ask("/moon", {}));
    for (int place = 0; place < 12; ++place) {
      auto anomaly = static_cast<AnomalyType>(map->GetAnomaliesByIndex(place));
      EXPECT_TRUE(GameEventController::EventInfo()->GetAnomaly(anomaly));
    }
  }
}

TEST(EventRecords, WhatIsNotListedCountsAsNothing) {
  auto map = readAnswer<MoonPack>(R"({"anomalies": "4,x,6", "episodes_loot": {"eventpass_2": {"coins_dollar": 70}}})");
  EXPECT_EQ(map->GetAnomaliesByIndex(-1), 0);
  EXPECT_EQ(map->GetAnomaliesByIndex(1), 6) << "what isn't a number is left out";
  EXPECT_EQ(map->GetAnomaliesByIndex(2), 0);
  EXPECT_EQ(map->episodes_loot.GetCoinsByKey("eventpass_2"), 70u);
  EXPECT_EQ(map->episodes_loot.GetCoinsByKey("common_10"), 0u);

  auto loot = readAnswer<SpinPack>(R"({"spins_loot_dynamic": {"key_1": 5, "key_17": 9}})")->spins_loot_dynamic;
  EXPECT_EQ(loot.GetByIndex(0), 0u);
  EXPECT_EQ(loot.GetByIndex(1), 5u);
  EXPECT_EQ(loot.GetByIndex(17), 9u);
  EXPECT_EQ(loot.GetByIndex(18), 0u);
}

TEST_F(SpinEvent, TheStripIsNeverEmptyAndStopsOnThePrize) {
  Open("give ruby:20|prize tickets:2");
  constexpr int prize = 9;  // the sector with "tickets:2"
  EXPECT_EQ(SectorAtCentre(), 3);
  journey.step("tap _buyButton");
  int passed = 0, centre = 3;  // how many prizes have passed the middle, and which one is there now
  float halfSector = Part("_prizeContainer")->find("3")->size().x / 2;

  constexpr int framesOfSpin = 3 * 60 + 6;  // the strip turns for 3 seconds; a few more frames, so that it has stopped
  for (int frame = 0; frame < framesOfSpin; ++frame) {
    // The strip of prizes must keep moving when the player's state is loaded again.
    if (frame == 60) run(MainController::Instance().Refresh());
    journey.pass(1.0 / 60);
    passed += (SectorAtCentre() - centre + 17) % 17;
    centre = SectorAtCentre();
    ASSERT_LE(std::abs(Offset(centre)), halfSector);
    ASSERT_TRUE(!IsLit(prize) || std::abs(Offset(prize)) < 0.5f) << "it shines once it has come to rest";
  }
  EXPECT_EQ(passed, 2 * 17 + 6);  // two whole rounds, and then from prize 3 to prize 9
  EXPECT_NEAR(Offset(prize), 0, 0.01);
  EXPECT_TRUE(IsLit(prize));
  Play("wait AwardScreen 1|tap AwardScreen|wait SpinMainPage");
  EXPECT_FALSE(IsLit(prize));
  EXPECT_EQ(SectorAtCentre(), prize);

  // The keys of the 17 sectors go from 1 to 17. Any other key leads to the nearest sector.
  auto strip = Part("_roulette")->get<Roulette>();
  for (auto [key, sector] : {std::pair{0, 0}, {17, 16}, {40, 16}}) {
    strip->JumpToSector(key);
    EXPECT_EQ(SectorAtCentre(), sector);
  }
}

TEST_F(SpinEvent, FreePullsComeFirstARefusedOneLocksNothingAndAWonBannerIsWorn) {
  Open("give free_spins:11");
  server.script("/spin/do_spin", ScriptedAnswer::error("busy"));
  Play("gone _buyButton|tap _freeButton|pass 1|see Free pulls: 11");
  server.script("/spin/do_spin",
                {.body = R"({"free_spins": 1, "win_keys": [2, 8], "banner_lvl": 0, "new_banner_lvl": 1})"});
  Play("tap _freePackButton|wait AwardScreen 1|tap AwardScreen|wait _freeButton|gone _freePackButton");
  EXPECT_EQ(SectorAtCentre(), 7);
  EXPECT_EQ(Mine().EqipedBanner(), Mine().EventBanner());
  EXPECT_EQ(Mine().EventBanner()->lvl, 1);
}

TEST_F(SpinEvent, ItsEndTakesTheShopTabAway) {
  Open("until spin_moon ending -15");
  EXPECT_TRUE(IndicatorController::IsSignal<EventClaimFreeSpinSignal>());
  Play("tap shopTab|wait _claimButton|pass 16|see The fair ends in|gone shopTab");
  EXPECT_FALSE(IndicatorController::IsSignal<EventClaimFreeSpinSignal>());
  EXPECT_EQ(Part("_prizeContainer")->all<RouletteSector>().size(), 17u);
}
