// Tests what a battle does if something goes wrong or if it ends at an awkward moment, and what it reports.
#include "engine/ui/ref_helpers.h"
#include "game/battle/boosters/battle_bars.h"
#include "game/battle/boosters/booster_hints.h"
#include "game/battle/match/battle_match.h"
#include "game/battle/screen/battle_lose_panel.h"
#include "game/battle/screen/battle_win_panel.h"
#include "game/board/grid/board.h"
#include "game/config/app_settings.h"
#include "game/config/saves/battle_stat_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/events/hunt/hunt_server_data.h"
#include "game/pvp/arena/arena_controller.h"
#include "game/pvp/duels/duels_controller.h"
#include "game/ui/resources/resource_bar.h"
#include "tests/battle/battle_bed.h"

namespace {
// No chain is possible on this board, because no neighbours have the same colour.
const Text rows = "1,2,1,2,1,2,3,4,3,4,3,4", stuckBoard = rows + "," + rows + "," + rows;

constexpr int triesOfRequest = 4;  // the client sends a request so many times before it gives up
constexpr int always = 0;          // for GameServer::script(): changes all answers from now on

// The step `do play 1` draws one chain, and then waits for the player's next turn. `do play 0` only waits.
struct BattleFlow : BattleBed {
  size_t CountRequests(const char* path) { return server.received(path).size(); }
  void Answer(const char* path, const Text& body) { server.script(path, {.body = body}); }
  // Answers the next chain with these actions. The board doesn't change.
  void AnswerTurn(const char* path, const Text& actions) {
    Answer(path, R"({"valid": true, "battle_arr": [)" + actions + "]}");
  }
  void Draw() { Do("do play hold|do play lift"); }
  // Draws a chain of only two figures. The step `do play` would draw the best chain.
  void DrawShortChain() {
    List<Vec2> way;
    for (const auto& figure : Client().Board()->FindChainCount(2))
      way.push_back(Screen::current().toPixels(figure->Cell->object().worldBox().centre()));

    input.press(way[0]);
    for (auto place : way) {
      input.move(place);
      person.pass(1 / 60.0);
    }
    input.release(way.back());
    Do("do play 0");
  }
  // Returns the JSON of a record that has these members. All its other members are null.
  template <class Record>
  static Text WithNulls(Text members) {
    Record record;
    eachField(typeOf<Record>(), &record, [&](const Field& field, void*) {
      if (!members.contains("\"" + field.name + "\"")) members += ", \"" + field.name + "\": null";
    });
    return "{" + members + "}";
  }
  bool ShowsServersBoard() {
    return Client().Board()->CheckMap().empty() && Client().Board()->Data().Map() == OnServer().map;
  }
};
}  // namespace

TEST_F(BattleFlow, AFailedTurnGivesEverythingBack) {
  Begin("level 30|artifact charging_station 5");  // the artifact charges the gadgets before the battle
  auto charge = Client().Pack()->gadgets_load->fire;
  ASSERT_GT(charge, 0);
  auto shown = ShownCharges();
  server.script("/battle/turn", ScriptedAnswer::error("unknown"));
  Do("do play");
  EXPECT_TRUE(ShowsServersBoard());
  EXPECT_EQ(Client().Pack()->gadgets_load->fire, charge);
  person.pass(2);
  EXPECT_EQ(ShownCharges(), shown);
  Do("tap boostersButton|wait BoosterUsePopup");  // the button only works if it's the player's turn again
}

// The server has played the turn, but its answer is lost. The client gives up, and the player can draw the chain
// again.
TEST_F(BattleFlow, ATurnWhoseAnswerWasLostIsShownWhenItIsDrawnAgain) {
  Begin("level 30|seed 3");
  const auto& opponent = OnServer().opponents[0];
  auto shownHealth = [] { return Client().BattleData()->Opponent()->Hitpoint(); };
  auto fullHealth = shownHealth();
  server.script("/battle/turn", {.cut = true}, triesOfRequest);
  Do("do play 1");
  EXPECT_LT(opponent.health, fullHealth);
  EXPECT_EQ(shownHealth(), fullHealth);

  Do("do play 1");
  EXPECT_EQ(OnServer().turns, 1);
  EXPECT_EQ(shownHealth(), opponent.health);
  EXPECT_EQ(Client().BattleData()->Player->Hitpoint(), OnServer().hero.health);
  EXPECT_TRUE(ShowsServersBoard());

  Do("do play 1");
  EXPECT_EQ(OnServer().turns, 2);
  EXPECT_EQ(shownHealth(), opponent.health);
}

// The server has played a move, but its answer is lost. When the player makes another move, the client repeats the
// lost one instead, and must show its result.
TEST_F(BattleFlow, AMoveWhoseAnswerWasLostIsShownInPlaceOfTheNextOne) {
  Begin("level 30|seed 3");
  auto expectServersState = [&] {
    EXPECT_EQ(Client().BattleData()->Opponent()->Hitpoint(), OnServer().opponents[OnServer().index].health);
    EXPECT_EQ(Client().BattleData()->Player->Hitpoint(), OnServer().hero.health);
    EXPECT_TRUE(ShowsServersBoard());
  };

  server.script("/battle/turn", {.cut = true}, triesOfRequest);
  Do("do play 1");
  DrawShortChain();
  EXPECT_EQ(OnServer().turns, 1);
  expectServersState();
  OnServer().hero.charges = OnServer().hero.needs;
  DrawShortChain();
  EXPECT_EQ(OnServer().turns, 2);
  expectServersState();

  server.script("/battle/use_gadget", {.cut = true}, triesOfRequest);
  Do("do play 1 gadgets");
  DrawShortChain();
  EXPECT_EQ(CountRequests("/battle/use_gadget"), triesOfRequest + 1) << "it must be repeated in place of the chain";
  EXPECT_EQ(OnServer().turns, 2);
  expectServersState();
}

// The board in the client differs from the server's. The client must report this and then show the server's board.
TEST_F(BattleFlow, ABoardThatHasDriftedIsReportedAndReplaced) {
  Begin("level 5");
  OnServer().map = "5,5" + stuckBoard.substr(3);
  Do("do play");
  EXPECT_EQ(CountRequests("/main/debug_log"), 1);
  EXPECT_TRUE(ShowsServersBoard());
}

// No chain is possible, so the client asks the server for a shuffled board. After four failed requests, it gives up.
TEST_F(BattleFlow, AStuckBoardIsShuffledButNotAskedForEver) {
  eachFrame = [&] {
    bool isBannerShown = isShown(Scene::current().root().find("fightSlot"));
    if (isBannerShown)
      EXPECT_EQ(CountRequests("/battle/auto_vortex"), 0) << "the board is shuffled only after the banner";
  };
  Begin("level 20|board " + stuckBoard);
  eachFrame = nullptr;
  EXPECT_EQ(CountRequests("/battle/auto_vortex"), 1);
  EXPECT_TRUE(ShowsServersBoard());

  server.script("/battle/auto_vortex", ScriptedAnswer::error("unknown"), always);
  Begin("level 20|board " + stuckBoard, "pvp 20");
  person.pass(5);
  EXPECT_EQ(CountRequests("/battle/auto_vortex"), 1 + 4);
  EXPECT_EQ(server.received("/battle/auto_vortex").back().field("mode"), "pvp");
}

TEST_F(BattleFlow, ABattleThatIsLeftSeveralTimesEndsOnce) {
  Begin("level 5");
  Draw();
  person.pass(1.5);
  server.script("/battle/exit", ScriptedAnswer::error("party_expired"));  // also lets the client leave the battle
  auto loads = CountRequests("/main");
  Ref battle = BattleController::Instance;
  battle->OnExit();
  battle->OnExit();
  GoHome();
  person.pass(5);
  EXPECT_EQ(CountRequests("/battle/exit"), 1);
  EXPECT_EQ(CountRequests("/main"), loads + 1);
  EXPECT_FALSE(BattleMatch::Instance);
}

TEST_F(BattleFlow, NothingGoesOnWhenTheGameIsQuitInTheMiddleOfABlow) {
  Begin("level 30");
  auto opponent = Client().BattleData()->Opponent();
  Draw();
  ASSERT_TRUE(Within(5, [&] { return !opponent->IsFullHitpoint(); }));
  auto health = opponent->Hitpoint();
  Scene::current().clear();
  EXPECT_EQ(opponent->Hitpoint(), health);
}

TEST_F(BattleFlow, WhatCannotBeFoughtLeadsBackToTheMenu) {
  OpenMenu("level 5");
  expectsFault = true;
  for (const char* start : {"{}", R"({"skin": "male", "battle_data": {"bots": ""}})"}) {
    Answer("/battle/play/", start);
    Do("do battle campaign|pass 2|gone screenPanel");
    EXPECT_TRUE(IsInMenu() && !MainController::IsBattle && !BattleMatch::Instance) << start;
  }

  Begin("level 5");
  AnswerTurn("/battle/turn", R"({"action": "next_opp", "fight_idx": 9})");
  Draw();
  EXPECT_TRUE(Within(10, IsInMenu));
}

// The player loses, and watches a video to revive his hero. Then he leaves the battle, which the server must learn.
TEST_F(BattleFlow, WhoGetsUpAndLeavesHasLeftAndNotLost) {
  Begin("level 12");
  Order("lose");
  Do("do play|pass 2|tap _limitAdsButton|gone losePanel 40");
  AwaitMove();
  Client().OnExit();
  GoHome();
  EXPECT_EQ(CountRequests("/battle/exit"), 1);
}

TEST_F(BattleFlow, NobodyMovesAfterABoosterHasWon) {
  Begin("level 20");
  Answer("/battle/use_booster",
         R"({"health_my": 1, "health_opp": 0, "coins": 5, "battle_arr": [{"action": "you_win"}]})");

  // With so little health, first aid is offered at the beginning of the next turn. Until then, nothing happens.
  Client().BattleData()->Player->SetHitpoint(1);
  AnswerTurn("/battle/turn", "");
  Do("do play|pass 1|tap _aidkitHint/Button|wait winPanel");
  EXPECT_FALSE(IsMyMove());
  EXPECT_TRUE(Client().Board()->DisableInputs);
}

// The action "mine" exists only in hunts. If it comes in another battle, the client must ignore the rest of the answer.
TEST_F(BattleFlow, AnActionOfAnotherKindOfBattleEndsTheStep) {
  Begin("level 5");
  AnswerTurn("/battle/turn", R"({"action": "mine", "health_my": 1}, {"action": "you_win"})");
  Do("do play");
  EXPECT_TRUE(IsMyMove());
  EXPECT_TRUE(Client().BattleData()->Player->IsFullHitpoint());

  // Against a rival, the end of a step must not end the player's boosters, because they can last for two moves.
  Begin("level 25", "pvp 20");
  Client().BattleMatchPopup()->ShowBoosterItem(BoosterType::rage, true);
  AnswerTurn("/battle/pvp_turn", R"({"action": "mine", "health_my": 1})");
  Do("do play");
  EXPECT_TRUE(Client().BattleMatchPopup()->object().first<PlayerBoosterItem>());
}

TEST_F(BattleFlow, AHuntBattleAddsNothingToThePlayersBuffs) {
  Begin("level 25|hunt 1", "hunt");
  EXPECT_TRUE(HuntServerData::Own()->Buffs.empty());
}

// Each chain gets an answer with a single action that has no details. This is tried with every kind of action.
// Afterwards the player must have the next move, or the battle must have ended.
TEST_F(BattleFlow, WhateverAnAnswerLeavesOutTheBattleGoesOn) {
  auto goesOn = [&] {
    if (!BattleController::Instance || Client().IsClosing() || IsMyMove()) return true;

    auto screen = Client().BattleMatchPopup();
    return isShown(screen->winPanel) || isShown(screen->losePanel);
  };
  struct Case {
    const char *orders, *kind, *turn;
  };
  const Case cases[] = {{"level 25", "campaign", "/battle/turn"},
                        {"level 25", "pvp 20", "/battle/pvp_turn"},
                        {"level 25|hunt 1", "hunt", "/battle/hunt_turn"}};
  for (auto [orders, kind, turn] : cases) {
    for (auto action : valuesOf<ActionType>()) {
      SCOPED_TRACE(turn + (" " + nameOf(action)));

      // All actions are tried in one battle. If it ends, another one begins.
      bool isFirstAction = action == ActionType::none;
      if (isFirstAction || !IsMyMove()) {
        if (IsMyMove()) Client().OnExit();
        if (BattleController::Instance) GoHome();
        Begin(orders, kind);
      }

      Text actions = "null";
      if (!isFirstAction) actions = "[" + WithNulls<BattleArr>(R"("action": ")" + nameOf(action) + "\"") + "]";
      Answer(turn, WithNulls<BattleStepPack>(R"("valid": true, "battle_arr": )" + actions));
      Draw();
      EXPECT_TRUE(Within(40, goesOn));
    }
  }
}

// The answers say that the request has worked, but nothing else. The player must get the next move all the same.
TEST_F(BattleFlow, WhateverAnswersToBoostersGadgetsAndRevivalsLeaveOutThePlayerCanMove) {
  // Boosters.
  Begin("level 30|give booster:hammer;booster:vortex;booster:aidkit;booster:clock");
  for (const char* booster : {"hammer", "aidkit", "vortex", "clock"}) {
    SCOPED_TRACE(booster);
    Answer("/battle/use_booster", WithNulls<BattleBoosterPack>(R"("done": true)"));
    Do(Text("tap boostersButton|wait BoosterUsePopup|pass 0.6|tap ") + booster + "/useButton|pass 1");
    EXPECT_TRUE(Within(20, IsMyMove));
    Do("do play");
  }

  // A gadget.
  Client().Pack()->gadgets_load->fire = 99;
  Client().Pack()->gadgets_load->ice = 99;
  Answer("/battle/use_gadget", WithNulls<BattleStepPack>(R"("valid": true)"));
  Do("do play 1 gadgets");
  EXPECT_EQ(CountRequests("/battle/use_gadget"), 1);
  EXPECT_TRUE(Within(20, IsMyMove));

  // A revival after a defeat.
  Order("lose");
  Do("do play|pass 2");
  Answer("/battle/revive", WithNulls<BattleStepPack>(R"("valid": true)"));
  Do("tap _limitAdsButton|gone losePanel 40");
  EXPECT_TRUE(Within(20, IsMyMove));

  // This board has no chain, so the client asks the server for new figures. The first six answers contain none.
  // They aren't failures, so the client doesn't give up after the fourth.
  server.script("/battle/auto_vortex", {.body = WithNulls<BattleStepPack>(R"("valid": true)")}, 6);
  Client().OnExit();
  GoHome();
  Begin("level 20|board " + stuckBoard);
  EXPECT_TRUE(Within(20, [] { return IsMyMove() && Client().Board()->FindChainCount(2).size() > 1; }))
      << "the client must shuffle again if a new board has no chain either";
  EXPECT_EQ(CountRequests("/battle/auto_vortex"), 7);
}

TEST_F(BattleFlow, ARivalWhoGetsUpFightsOn) {
  Begin("level 20", "pvp 20");
  OnServer().opponents[0].artifacts[static_cast<size_t>(ArtifactType::ankh)] = 50;
  Client().BattleData()->Enemy->SetHitpoint(OnServer().opponents[0].health = 1);
  Do("do play|pass 1.5");
  EXPECT_GT(OnServer().opponents[0].health, 1);
  EXPECT_EQ(Client().BattleMatchPopup()->EnemyBar()->ShownHealth(), OnServer().opponents[0].health);
}

TEST_F(BattleFlow, TheArenaCountsItsBattlesAndADuelOnlyStoresItsResult) {
  Begin("level 25", "pvp 20");
  Order("win");
  Do("do play end");
  GoHome();
  EXPECT_EQ(ArenaController::ArenaWin(), 1);

  Begin("level 25|duel", "duel");
  Do("tap _exitButton|wait ConfirmPopup|tap _freeButton");
  GoHome();
  EXPECT_EQ(DuelsController::BattleResult, BattleResult::leave);
  EXPECT_EQ(server.received("/battle/exit").back().field("mode"), "duel");
  EXPECT_EQ(ArenaController::ArenaWin() + ArenaController::ArenaLose(), 1);
}

TEST_F(BattleFlow, NobodyHoldsAChainWhenTheBattleIsOver) {
  Begin("level 5");
  Order("win");
  Do("do play end");
  EXPECT_THROW(Do("do play hold"), std::runtime_error);
  GoHome();
}

TEST_F(BattleFlow, AnalyticsHearsOfEachFightAndOfTheWhole) {
  List<Text> heard;
  auto listener = makeObject<Component>();  // ends the subscriptions
  using namespace EventController;
  LevelStartAction.add(listener.get(), [&](LevelStartStatData& data) { heard.push_back("level " + data.level_type); });
  StageStartAction.add(listener.get(),
                       [&](StageStartStatData& data) { heard.push_back(fmt::format("stage {}", data.stage_number)); });
  StageFinishAction.add(listener.get(), [&](StageFinishStatData& data) {
    heard.push_back(fmt::format("{} {}", data.result, data.stage_number));
  });
  LevelFinishAction.add(listener.get(), [&](LevelFinishStatData& data) { heard.push_back("level " + data.result); });
  ResultWindowAction.add(listener.get(), [&](ResultBattleStatData& data) { heard.push_back("window " + data.result); });

  Begin("level 1");
  Do("do play end");
  GoHome();
  EXPECT_EQ(heard, (List<Text>{"level campaign", "stage 1", "win 1", "stage 2", "win 2", "level win", "window win"}));

  // A victory must be reported even if a chest opens after it.
  Begin("level 25", "tower");
  Order("win");
  Do("do play end");
  GoHome();
  EXPECT_EQ(heard[heard.size() - 2], "level win");
}

TEST_F(BattleFlow, AnAdComesBeforeTheFourthOpponentAndAfterTheBattle) {
  Begin("level 15");
  auto& global = *AppSettings::Global();
  global.android_autoads_open_level = global.android_autoads_middle_repeat = global.android_autoads_end_repeat = 1;
  const auto& shown = Device::current().ads.interstitial.shown;
  for (int beaten = 1; beaten <= 3; ++beaten) {
    EXPECT_EQ(shown.count(), 0);
    OnServer().opponents[OnServer().index].health = 1;
    Do("do play|pass 2");
    EXPECT_FALSE(ResourceBar::GetResourcePad(ResourceType::coins)->isActive()) << "a battle has no resource bar";
  }
  Client().OnExit();
  GoHome();
  EXPECT_EQ(shown.all(), (List<Text>{"win_3_player", "game_finish"}));
}

TEST_F(BattleFlow, TheHammerSharesItsDamageAndABlowWaitsForAHealing) {
  Begin("level 5");
  auto match = Client().BattleMatch();
  auto battle = Client().BattleData();
  List<uint64_t> health;
  battle->Opponent()->SetHitpoint(10);
  battle->Opponent()->ChangeHitpointAction = [&](uint64_t left) { health.push_back(left); };
  match->HitHammerAsync(/*delayHit=*/300, /*count=*/3, /*health=*/0);
  person.pass(1);
  EXPECT_EQ(health, (List<uint64_t>{7, 4, 0}));

  battle->Player->SetHitpoint(10);
  match->HealPlayer(/*health=*/100);
  run(match->AnomalyHitPlayer(/*health=*/80, AnomalyType::radiation));
  person.pass(2);
  EXPECT_EQ(battle->Player->Hitpoint(), 80);
}
