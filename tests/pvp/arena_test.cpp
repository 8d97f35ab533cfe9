// Tests the arena: how its answers are read, when the client asks the server, what its screens offer, and the
// server's rules.
#include "engine/ui/slider.h"
#include "game/config/app_settings.h"
#include "game/config/files/leagues_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/player/bonus_player.h"
#include "game/player/global_stat_data.h"
#include "game/pvp/arena/arena_answers.h"
#include "game/pvp/arena/arena_controller.h"
#include "game/pvp/arena/arena_popup.h"
#include "game/pvp/arena/arena_result_popups.h"
#include "game/pvp/arena/arena_server_data.h"
#include "game/pvp/tops/top_answers.h"
#include "game/ui/widgets/timer_item.h"
#include "server/battle/state.h"
#include "server/clans/membership.h"
#include "server/hero/bonuses.h"
#include "tests/running_game.h"

namespace {
struct Arena : RunningGame {
  ~Arena() override {
    EventController::VirtualCurrencyPayment.clear();
    EventController::PvpChangeEnemyAction.clear();
  }

  // Opens the arena. Returns whether the completion callback was called.
  bool Open() {
    auto isDone = make<bool>(false);
    MainController::Instance().OpenArena([isDone] { *isDone = true; });
    Play("pass 0.5");
    return *isDone;
  }
  static bool IsShown(const Text& name) { return Part(name)->isActive(); }
};

struct ArenaRules : testing::Test {
  ArenaPack Ask() { return *readAnswer<ArenaPack>(server.ask("/arena")); }
  // Begins a battle against this rival and leaves it at once. Returns the server's answer to the beginning.
  Text Fight(const Text& id) {
    auto start = server.ask("/battle/pvp_play", {{"id", id}});
    server.ask("/battle/exit");
    return start;
  }

  FreshData data;
  Frames frames;
  GameServer server;
};
}  // namespace

// The client shows the health and damage of the player and of his rivals before a battle. The server's battle
// must begin with the same numbers.
TEST_F(Arena, WhatIsShownIsWhatFights) {
  constexpr double ringHealth = 1.5;  // in the arena, fighters have so many times their usual health
  StartOnHeroPage("seasoned|rating 640|give tickets:20|clan member");
  for (int draw = 0; draw < 3; ++draw) {
    auto pack = readAnswer<ArenaPack>(server.ask("/arena"));
    pack->Init();
    for (const auto& rival : pack->Rivals) {
      PrepareBattleBonuses(Mine(), *rival);
      server.ask("/battle/pvp_play", {{"id", rival->profile->id}});
      const auto& battle = server.player.state<Battle>();
      for (auto [shown, fighter] :
           {std::pair(Mine().BonusPlayer, battle.hero), {rival->BonusPlayer, battle.opponents[0]}}) {
        auto shownHealth = static_cast<double>(shown->FullHealth()) * ringHealth;
        EXPECT_NEAR(static_cast<double>(shown->FullDamage()), fighter.damage, 1) << fighter.keyword;
        EXPECT_NEAR(shownHealth, static_cast<double>(fighter.full_health), 2) << fighter.keyword;
      }
      server.ask("/battle/exit");
    }
    server.ask("/arena/change_rivals", {{"currency", "free"}});
  }

  // The profile of another player must show the health and damage that this player has in a battle.
  for (int id : {30, 50107, 61029}) {
    auto stranger = readAnswer<MainPack>(server.ask("/hero/user_profile", {{"id", std::to_string(id)}}));
    stranger->Init();
    stranger->BonusPlayer->Init(*stranger);

    auto onServer = bonusesOf(sheetOf(server.player, id));
    EXPECT_EQ(stranger->BonusPlayer->FullHealth(), onServer.FullHealth()) << id;
    EXPECT_EQ(stranger->BonusPlayer->FullDamage(), onServer.FullDamage()) << id;
  }
}

TEST_F(Arena, ItsAnswerIsReadAndCountsDown) {
  StartOnHeroPage("level 20");
  auto pack = readAnswer<ArenaPack>(
      R"({"collect_ids": "1_1,1_2", "awards": [{"id": "1_3", "value": 40}], "chg_exp": 5, "season_exp": 90,
      "rivals": [{"profile": {"id": "4"}, "result": "1"}, {"profile": {"id": "5"}, "result": "2"}],
      "shop_data": [{"keyword": "coins", "value": "900", "buy_cnt": 1, "limit": 2, "price": 40}]})");
  pack->Init();

  EXPECT_EQ(pack->GetRivalById("4")->ArenaResult(), ArenaResultType::lose);
  EXPECT_EQ(pack->GetRivalById("5")->ArenaResult(), ArenaResultType::win);
  EXPECT_FALSE(pack->IsFreeRival());
  EXPECT_TRUE(pack->IsCollected("1_2") && !pack->IsCollected("1_3"));
  EXPECT_EQ(pack->GetAwardCountById("1_3"), 40u);

  // The shop sells these coins at most twice, so the player can't buy them a third time.
  pack->SetFromArenaBuyShop(*readAnswer<ArenaShopBuyPack>(R"({"buy_cnt": 2})"), "coins");
  EXPECT_FALSE(pack->GetShop("coins")->CanBuy());

  gameClock.advance(8);
  EXPECT_EQ(pack->GetChangeExpTime(), 5 - 8);
  EXPECT_EQ(pack->GetSeasonExpTime(), 90 - 8);
}

TEST_F(Arena, WithoutAnAnswerThePlayerStaysWhereHeWasAndItIsAskedAgain) {
  StartOnHeroPage("level 20");
  server.script("/arena", ScriptedAnswer::error("server_error"));
  EXPECT_TRUE(Open());
  EXPECT_FALSE(PopupManager::Get<ArenaPopup>());
  Play("tap homeTab");  // nothing covers the tabs
  Open();
  Play("wait ArenaPopup|tap closeButton");
  Open();
  EXPECT_EQ(server.received("/arena").size(), 2u);
}

TEST_F(Arena, BelowItsLevelThereIsNoFirstBattle) {
  StartOnHeroPage("level 13");
  Open();
  Play("see Come back at level 14|gone ArenaStartFirst/_battleButton");
}

TEST_F(Arena, NewRivalsAreReportedAndBecomeFreeWithTime) {
  List<Text> heard;
  StartOnHeroPage("level 20|give ruby:50");
  EventController::VirtualCurrencyPayment.add(
      [&](VirtualBuyStatData& data) { heard.push_back(std::to_string(data.price)); });
  EventController::PvpChangeEnemyAction.add([&](PvpChangeEnemyStatData& data) { heard.push_back(data.state); });
  Open();

  // The server doesn't change the rivals.
  server.script("/arena/change_rivals", {.body = R"({"done": false})"});
  Play("tap _buyRerollButton");
  EXPECT_EQ(ArenaController::ArenaChangeRivals(), 0);

  // The player changes his rivals twice. The first answer lacks the new number of rubies.
  server.script("/arena/change_rivals", {.body = R"({"done": true})"});
  Play("tap _buyRerollButton");
  auto before = TextsOf("_playerBlockContainer");
  Play("tap _buyRerollButton");
  EXPECT_NE(TextsOf("_playerBlockContainer"), before);

  // Each change reports its price, and then the result of the battle against each of the three old rivals.
  const Text noneFought = "none:1/none:1/none:1";
  EXPECT_EQ(heard, (List<Text>{"0", noneFought, "10", noneFought}));

  // After some time, the player can change his rivals for free.
  gameClock.advance(AppSettings::Global()->arena_change_rivals_free_time);
  Play("wait _rerollFreeButton|gone _buyRerollButton|gone _rerollTimerItem");
}

// The countdown may end some seconds before the client loads the new state. The tickets must be free at once.
TEST_F(Arena, TicketsAreFreeAsSoonAsTheirCountdownEnds) {
  StartOnHeroPage("level 20|set main.arena_ticket_free_cnt 1|set main.arena_tickets 1|until day -30");
  Open();
  Play("wait _buyTicketsButton|wait _freeTicketTimerItem");
  frames.pass(Part("_freeTicketTimerItem")->get<TimerItem>()->GetOnTimer() + 0.2);
  EXPECT_TRUE(IsShown("_freeTicketsButton"));
  EXPECT_FALSE(IsShown("_buyTicketsButton") || IsShown("_freeTicketTimerItem"));
  Play("tap _freeTicketsButton|wait AwardScreen");
  EXPECT_GT(Mine().GetResource(ResourceType::tickets), 1u);
}

TEST_F(Arena, MedalsThatHeSpendsShowAtTheNextLookAtTheQuests) {
  StartOnHeroPage("level 20|rating 120|give valor_marks:40|quest arena 106");
  Open();
  Play(
      "tap quest_tab|see Spend 30 ring medals|tap shop_tab|tap booster_random/_buyButton|wait AwardScreen|pass 1|tap "
      "AwardScreen");
  Play("tap quest_tab|pass 2");
  EXPECT_TRUE(TextsOf("_questRows").contains("|20|/|30")) << TextsOf("_questRows");
}

// The first league has rivals of the levels 14 to 24, and the league from rating 1800 on has none below level 44.
TEST_F(Arena, RivalsAreOfThePlayersLevelAsFarAsHisLeagueAllows) {
  for (auto [level, rating, rivals] : {std::tuple{20, 0, 20}, {50, 0, 24}, {50, 900, 50}, {20, 1800, 44}}) {
    server.order(fmt::format("level {}", level));
    server.order(fmt::format("rating {}", rating));
    auto arena = readAnswer<ArenaPack>(server.ask("/arena"));
    ASSERT_FALSE(arena->rivals.empty());

    std::set<int> levels;  // all differ, so that the player has a choice
    for (const auto& rival : arena->rivals) {
      EXPECT_NEAR(rival->profile->level, rivals, 3) << level << " with " << rating;
      EXPECT_TRUE(levels.insert(rival->profile->level).second) << level << " with " << rating;
    }
  }
}

TEST_F(Arena, TheHealthUpIsOfferedAsItsPriceSays) {
  StartOnHeroPage("level 20");
  Open();
  struct Case {
    List<Text> price;
    bool forRubies, forVideo;
  };
  for (const auto& each : {Case{{"ruby", "15"}, true, false}, {{"ads", "2"}, false, true}, {{}, false, false}}) {
    AppSettings::Global()->arena_add_hd_price = each.price;
    Play("tap _fightButton|wait ArenaStartBattlePopup");
    EXPECT_EQ(IsShown("_addHealthPriceButton"), each.forRubies);
    EXPECT_EQ(IsShown("_addHealthAdsButton"), each.forVideo);
    Play("tap closeButton");
  }

  // The price "ads" says how many videos the player can watch in a day. With 0, the button only shows a hint.
  AppSettings::Global()->arena_add_hd_price = {"ads", "0"};
  Play("tap _fightButton|tap _addHealthAdsButton");
  EXPECT_TRUE(server.received("/arena/buy_add_hd").empty());
}

// The client loads a new state while the popup before the battle is open, as it does at midnight.
TEST_F(Arena, TheHealthUpMakesTheHeroOfNowStronger) {
  StartOnHeroPage("level 20|give ruby:100");
  Open();
  Play("tap _fightButton|wait ArenaStartBattlePopup");
  run(MainController::Instance().Refresh());
  Play("pass 1|tap _addHealthPriceButton|wait _addHealthLabelSwitch");
  const auto& strength = *Mine().BonusPlayer;
  EXPECT_GT(strength.ChangeHealth(), strength.FullHealth());
}

// A league consists of several steps. The first step of the league Gale begins at the rating 600. Below it is the
// league Gust.
TEST_F(Arena, AResultRunsToTheBorderOfAStepAndCanBeLeftOnlyThen) {
  StartOnHeroPage("level 20");
  auto lose = [](int rating, int change) {
    auto popup = PopupManager::Open<ArenaLosePopup>();
    popup->Init(LastBattleLose{.rating = rating, .rating_add = change});
    return popup;
  };
  auto popup = lose(590, -15);

  // The bar begins at the old rating of 605, in the first step of Gale.
  const auto& step = *AppSettings::Leagues()->GetByRating(605);
  float startShare = 5.f / static_cast<float>(step.rating_need - step.BeforeLeague->rating_need);
  EXPECT_NEAR(Part("_downSlider")->get<Slider>()->value(), startShare, 0.001f);

  Play("tap ArenaLosePopup|see 600|see GALE");
  ASSERT_TRUE(popup);
  Play("wait tapToContinue|see GUST");
  EXPECT_EQ(TextsOf("_progressSwitch"), "New rating|590|10 more for the next league");
  Play("tap ArenaLosePopup|gone ArenaLosePopup");

  lose(590, -15)->Close();  // the popup is closed before its pause has ended
  Play("pass 3");
  lose(4000, -20);
  Play("wait tapToContinue|see 4000|gone _progressSwitch|tap ArenaLosePopup");

  // A player who has received all awards and loses rating has nothing left to win here.
  for (const auto& each : AppSettings::Leagues()->items) ArenaServerData::Own()->CollectIds.push_back(each->id);
  lose(590, -15);
  Play("wait tapToContinue|see 590|wait _checkedSwitch|gone _missingText|tap ArenaLosePopup");

  AppSettings::Leagues()->items.clear();
  lose(0, -10);
  EXPECT_EQ(TextsOf("_valorText"), "0");
  Play("tap ArenaLosePopup|gone ArenaLosePopup");
}

TEST_F(Arena, AnalyticsKnowsTheResults) {
  StartOnHeroPage("level 20");
  ArenaController::SetArenaWin(12);
  ArenaController::SetArenaLose(7);
  EXPECT_EQ(GlobalStatData::ArenaResults(), std::pair(12, 7));
}

TEST_F(ArenaRules, ARivalIsFoughtOnceAndAfterTheLastOneAChangeIsFreeAtOnce) {
  server.order("level 20");
  auto isChanged = [&] {
    return server.ask("/arena/change_rivals", {{"currency", "free"}}).contains(R"("done":true)");
  };
  for (const auto& rival : Ask().rivals) {
    EXPECT_FALSE(isChanged());
    EXPECT_NEAR(rival->profile->level, 20, 3);
    Fight(rival->profile->id);
    EXPECT_TRUE(Fight(rival->profile->id).contains("invalid_rival"));
  }
  EXPECT_EQ(Ask().tickets, 2u);
  EXPECT_TRUE(isChanged());
}

// A player who has reached league 6 begins the next season there, with its lowest rating of 1300. All others begin
// in the first league, with the rating 0.
TEST_F(ArenaRules, ASeasonsEndRefillsTheShopAndSetsTheLeagueBack) {
  for (auto [rating, league, nextRating] : {std::tuple{1299, 5, 0}, {2000, 7, 1300}}) {
    for (const auto& order : {Text("level 30"), Text("give valor_marks:400"), fmt::format("rating {}", rating)})
      server.order(order);

    // The shop sells rubies only twice in a season.
    auto buy = [&] { return server.ask("/arena/shop_buy", {{"keyword", "ruby"}}); };
    buy();
    buy();
    EXPECT_TRUE(buy().contains("sold_out"));

    server.order("until season");
    auto main = readAnswer<MainPack>(server.ask("/main"));
    EXPECT_EQ(main->last_arena_season->league, league);
    EXPECT_EQ(main->profile->rating, nextRating);
    auto lastSeason = readAnswer<TopPack>(server.ask("/tops/arena", {{"key", "season_prev"}}));
    EXPECT_EQ(lastSeason->my_value, static_cast<uint64_t>(rating));
    EXPECT_TRUE(buy().contains(R"("buy_cnt":1)"));
  }
}
