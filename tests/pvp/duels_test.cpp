// Tests duels between clans: how their answers are read, what the popup shows in each state, and the server's rules.
#include "game/battle/battle_send_server_data.h"
#include "game/config/app_settings.h"
#include "game/config/saves/save_duel_activity_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/net/server_hooks.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/indicators/indicator_signals.h"
#include "game/pvp/duels/duels_answers.h"
#include "game/pvp/duels/duels_controller.h"
#include "game/pvp/duels/duels_pages.h"
#include "game/pvp/duels/duels_popup.h"
#include "game/pvp/duels/duels_result_popups.h"
#include "game/pvp/duels/duels_stats_popup.h"
#include "game/pvp/tops/top_answers.h"
#include "game/pvp/tops/top_reward_popup.h"
#include "game/shell/menu/main_popup.h"
#include "server/common/feats.h"
#include "server/duels/duel.h"
#include "tests/running_game.h"

namespace {
template <class Pack>
Ptr<Pack> Read(const Text& json) {
  auto pack = readAnswer<Pack>(json);
  pack->Init();
  return pack;
}

struct Duels : RunningGame {
  ~Duels() override { EventController::VirtualCurrencyPayment.clear(); }

  static DuelsController& Controller() { return DuelsController::Instance(); }
  void Open() {
    Controller().Open({}, [closings = closings] { ++*closings; }, {});
    Play("pass 0.5");
  }
  // Opens the popup with these fields in place of the server's.
  void Show(const Text& fields) {
    PopupManager::Get<DuelsPopup>()->Init(MainServerData::Own(),
                                          Read<DuelsPack>(R"({"my_clan": {"id": "501"}, )" + fields + "}"));
    Play("pass 0.1");
  }
  // Returns the names of those parts of the popup that are visible, without spaces between them.
  static Text VisibleParts(const List<Text>& names) {
    Text shown;
    for (const auto& name : names)
      if (Part(name)->isActive()) shown += name;
    return shown;
  }

  // Counts the popups that have been closed. It is a shared pointer, because a callback may run after this object
  // is gone: a popup that is still open is closed only with the scene.
  Ptr<int> closings = make<int>(0);
};

struct DuelRules : testing::Test {
  void Order(const Text& orders) {
    for (const auto& order : StringExtensions::ToStrings(orders, '|')) server.order(order);
  }
  DuelsPack Ask() { return *readAnswer<DuelsPack>(server.ask("/duels")); }

  FreshData data;
  Frames frames;
  GameServer server;
};
}  // namespace

// Each battle in "activity_pool" is a list of texts: its time, the clan that has won, and then the id, name, level
// and look of the winner and of the loser.
TEST_F(Duels, TheirAnswersAreReadAndCountDown) {
  StartOnHeroPage("level 25");
  auto duel = Read<DuelsPack>(R"({"duel_status": "RUN", "no_duel": "fin", "till_end": 100, "duel_id": 7,
      "activity_pool": [["200", "501", "4", "Pip", "30", "male", "5", "Tam", "31", "male"], ["100"]],
      "shop_data": [{"keyword": "coins", "buy_cnt": 3, "limit": 3}, {"keyword": "ruby", "buy_cnt": 1, "limit": 2}]})");
  EXPECT_EQ(duel->Status(), DuelStatus::none) << "the server writes this status in small letters";
  EXPECT_EQ(duel->StatsStatus(), DuelStatus::fin);
  EXPECT_EQ(AppSettings::DuelSave()->GetCurrent()->Timestamp(), 100u);
  EXPECT_TRUE(AppSettings::DuelSave()->CanBuy(AwardType::ruby) && !AppSettings::DuelSave()->CanBuy(AwardType::coins));
  duel->SetFromRivalChange(DuelsRivalChangePack());  // without effect, because there are no attacks to change
  gameClock.advance(104);
  EXPECT_EQ(duel->TillEndTime(), -4);

  auto stats = Read<DuelsStatsPack>(
      R"({"my_clan": {"victories": 4, "last_stamp": 9}, "opp_clan": {"victories": 4, "last_stamp": 8},
      "my_clan_users": [{"play_cnt": 0}, {"play_cnt": 2}, {"play_cnt": 4}]})");

  // Each member has three attacks. After 0, 2 and 4 attacks, the members have 3, 1 and -1 left.
  EXPECT_EQ(stats->my_clan->AttackFreeCount, 3 + 1 - 1);

  // Both clans have the same number of victories. The clan that reached this number first is ahead.
  EXPECT_EQ(LeadOf(stats->my_clan, stats->opp_clan), DuelLead::enemy);
  EXPECT_EQ(LeadOf(stats->my_clan, stats->my_clan), DuelLead::nobody);
}

TEST_F(Duels, ThePageShowsWhatEachStateAllows) {
  StartOnHeroPage("seasoned");
  Open();

  // The server's answer, and the parts of the page that must be visible then.
  const std::pair<Text, Text> cases[] = {
      {R"("duel_status": "run", "till_end": 90, "attack_data": {})", "_battleBlock"},
      {R"("duel_status": "run", "till_end": 90, "attack_data": {"no_next_rival": true})", "_finishAttacksSwitch"},
      {R"("duel_status": "run", "till_end": 0, "attack_data": {})", "_finishAttacksSwitch"},
      {R"("duel_status": "run", "till_end": 90, "attack_data": {}, "no_involvement": true)", "_noneInvolvementSwitch"},
      {R"("duel_status": "run", "till_end": 90)", "_noneInvolvementSwitch"},
      {R"("duel_status": "run", "till_end": 90, "attack_data": {}, "duel_forbidden": true)", "_forbiddenSwith"},
      {R"("duel_status": "new", "till_start": 90)", "_nonactiveStartSwitch"},
      {R"("duel_status": "fin", "no_duel": "fin")", "_nonactiveStartSwitch_prevousStatsBlock"}};
  const List<Text> allParts{"_battleBlock",    "_finishAttacksSwitch",  "_noneInvolvementSwitch",
                            "_forbiddenSwith", "_nonactiveStartSwitch", "_prevousStatsBlock"};
  for (const auto& [fields, expected] : cases) {
    Show(fields);
    EXPECT_EQ(VisibleParts(allParts), expected) << fields;
  }

  // Each change of the rival costs more than the last one. Without prices in the settings, the player can't
  // change the rival.
  Show(R"("duel_status": "run", "till_end": 90, "attack_data": {"rival_chg_cnt": 9})");
  EXPECT_EQ(TextsOf("_changeRivalResPad"), "40");
  AppSettings::Global()->duels_rival_change_prices.clear();
  Show(R"("duel_status": "run", "till_end": 90, "attack_data": {})");
  EXPECT_EQ(VisibleParts({"_changeRivalButton", "_freeChangeRivalButton"}), "");
}

TEST_F(Duels, TheStatisticsShowThePlayersBattlesLeftOnlyUntilTheDuelEnds) {
  StartOnHeroPage("seasoned|duel");
  Open();
  Play("tap _statsButton|wait DuelsStatsPopup|wait _placeItemMy/left");
  PopupManager::Get<DuelsStatsPopup>()->ShowTimeLeft(2);
  Play("pass 3|gone _placeItemMy/left");
}

// When the countdown has ended, the popup waits for another 5 to 10 seconds before it asks the server. So it has
// asked after 11 seconds, but not after 5.
TEST_F(Duels, TheWindowAsksAgainAfterItsCountdownButNotOnceItIsClosed) {
  StartOnHeroPage("seasoned");
  Open();
  Show(R"("duel_status": "new", "till_start": 2200000)");  // more milliseconds than fit into 32 bits
  Play("pass 11");
  Show(R"("duel_status": "new", "till_start": 1)");
  Play("pass 5");
  EXPECT_EQ(server.received("/duels").size(), 1u);
  Play("pass 6");
  EXPECT_EQ(server.received("/duels").size(), 2u);
  Show(R"("duel_status": "new", "till_start": 1)");
  Play("tap closeButton|pass 12");
  EXPECT_EQ(server.received("/duels").size(), 2u);
  EXPECT_EQ(*closings, 1);

  // The popup is closed before the answer arrives.
  Open();
  Show(R"("duel_status": "new", "till_start": 1)");
  server.script("/duels", {.delay = 3});
  Play("pass 12");
  EXPECT_EQ(server.received("/duels").size(), 4u);
  PopupManager::Close<DuelsPopup>();
  Play("pass 4");
  EXPECT_FALSE(PopupManager::Get<DuelsPopup>());
}

// The duel begins after 20 seconds, while the popup is open, but the first two requests after that fail. The popup
// asks again about every minute, so it knows of the duel after 160 seconds.
TEST_F(Duels, TheWindowGoesOnAskingUntilItHearsOfTheStart) {
  StartOnHeroPage("seasoned|until duel run -20");
  Open();
  server.script("/duels", ScriptedAnswer::error("broken"), 2);
  Play("pass 160|wait DuelsBattleBlock");
}

TEST_F(Duels, TheFeedTurnsToNewerBattlesAndKeepsTheLast) {
  StartOnHeroPage("seasoned|duel");
  Open();
  AppSettings::Global()->duels_pool_interval_sec = 1;

  // The page shows the last battles of both clans one after the other, and stops at the newest.
  Show(R"("duel_status": "run", "till_end": 90, "attack_data": {}, "duel_id": 6)");
  EXPECT_EQ(VisibleParts({"_nickPlayerWin"}), "") << "the duel has only just begun";
  Show(R"("duel_status": "run", "till_end": 90, "attack_data": {}, "duel_id": 7, "activity_pool": [
      ["200", "9", "5", "Tam", "31", "male", "4", "Pip", "30", "male"],
      ["100", "501", "4", "Pip", "30", "male", "5", "Tam", "31", "male"]])");
  for (const char* winner : {"Pip", "Tam", "Tam"}) {
    EXPECT_EQ(TextsOf("_nickPlayerWin"), winner);
    Play("pass 1.1");
  }
  EXPECT_EQ(AppSettings::DuelSave()->pools.size(), 1u);
}

// The client loads the player's state again while a battle begins. The battle must begin all the same.
TEST_F(Duels, AFreshStateLeavesABattleThatBeginsAlone) {
  StartOnHeroPage("seasoned|duel");
  Controller().Open([](bool result) { MainController::Instance().ResultClickBattleDuels(result); }, {}, {});
  server.script("/battle/duel_play", {.delay = 1});
  Play("wait DuelsBattleBlock|pass 0.5|tap DuelsBattleBlock/_battleButton");
  ServerHooks::StateIsOld();
  Play("wait BattleMatchPopup 10|pass 3|gone screenPanel 0.1");
}

// In each duel, the player can attack three times. He has attacked twice at first, and then three times.
TEST_F(Duels, TheRedDotStaysDarkOnceNobodyIsLeftToAttack) {
  StartOnHeroPage("seasoned|duel 2");
  Open();
  EXPECT_TRUE(IndicatorController::IsSignal<DuelsBattleSignal>());
  server.order("duel 3");
  Open();
  EXPECT_FALSE(IndicatorController::IsSignal<DuelsBattleSignal>());
  IndicatorController::SetMainData(Mine());
  EXPECT_FALSE(IndicatorController::IsSignal<DuelsBattleSignal>());
}

TEST_F(Duels, WhoHasLostHisClanLosesTheBanner) {
  StartOnHeroPage("seasoned");
  Play("tap homeTab|wait DuelsBannerEvent|pass 1.5");
  server.order("clan none");
  Play("tap DuelsBannerEvent|gone DuelsBannerEvent|pass 0.2|see NOT IN A CLAN");
  EXPECT_FALSE(DuelsController::IsAvailable() || PopupManager::Get<DuelsPopup>());
}

TEST_F(Duels, AResultThatCameWithTheLatestBattlesIsStillTold) {
  StartOnHeroPage("seasoned|duel 3");
  Open();
  server.order("until duel fin");
  run(Controller().GetActivityData());
  Play("pass 0.5");
  Open();
  Play("tap DuelsFinishVictoryPopup");  // too early: at first, the popup ignores taps
  EXPECT_TRUE(PopupManager::Get<DuelsFinishVictoryPopup>());
  PopupManager::CloseAll();  // this must also end what the popups wait for
  Play("pass 3");
}

TEST_F(Duels, TheRewardsStayClosedIfTheLeaderboardIsMissing) {
  StartOnHeroPage("seasoned|duel");
  Open();
  Play("tap tops_tab|pass 1|tap _awardsButton|wait DuelsTopRewardPopup");
  PopupManager::Close<DuelsTopRewardPopup>();
  Play("pass 0.5");
  PopupManager::Get<DuelsPopup>()->object().first<DuelsTopsPage>(true)->ShowTop(nullptr);  // as after a failed request
  Play("tap _awardsButton|pass 0.5");
  EXPECT_FALSE(PopupManager::Get<DuelsTopRewardPopup>());
}

TEST_F(Duels, ShardsThatFillUpBringOneTalentPointAndCostTheirPrice) {
  StartOnHeroPage("seasoned|set main.profile.trophies 50");
  auto shards = AppSettings::Global()->hunt_peaces_for_talent;
  server.order(fmt::format("set main.profile.tal_pcs {}", shards - 1));
  auto points = Mine().GetResource(ResourceType::talents);
  Open();
  bool isDone = false;
  run(Controller().OnClickBuyShop(AwardType::tal_pcs, [&] { isDone = true; }));
  Play("wait ScreenTalentShardsPopup|pass 4|tap ScreenTalentShardsPopup|pass 3|tap _squareButton");
  EXPECT_TRUE(isDone);
  EXPECT_EQ(Mine().GetResource(ResourceType::talents), points + 1);
  EXPECT_EQ(Mine().GetResource(ResourceType::tal_pcs), 1u);
  EXPECT_EQ(Mine().GetResource(ResourceType::trophies), 30u);
}

TEST_F(Duels, PurchasesAndAWeakenedRivalAreReported) {
  StartOnHeroPage("seasoned|duel|give trophies:500");
  List<Text> heard;
  EventController::VirtualCurrencyPayment.add([&](VirtualBuyStatData& data) {
    heard.push_back(fmt::format("{} {} {}", data.purchaseType, data.purchaseKey, data.price));
  });
  Open();
  Play("tap shop_tab|tap clan_tokens/_buyButton|tap AwardScreen|tap chest/_buyButton|wait AwardScreen");
  EXPECT_EQ(heard, (List<Text>{"clan_tokens  20", "Chest warrior 150"}));

  // The player weakens his rival before the battle.
  PopupManager::CloseAll({PopupManager::Get<MainPopup>()});
  Open();
  Play(
      "tap _subHealthPriceButton|wait _subHealthLabelSwitch|tap DuelsBattleBlock/_battleButton|wait BattleMatchPopup "
      "20");
  EXPECT_EQ(BattleDuelsPlayServerData::GetReceive()->battle_data->StartBooster, "15_weaking_hp,15_weaking_damage");
}

// In every second duel, the player has won his three attacks. Only these duels are won by his clan. The server must
// send the result once.
TEST_F(DuelRules, HisOwnAttacksDecideAndTheResultIsToldOnce) {
  Order("seasoned");
  for (int round = 0; round < 4; ++round) {
    bool wins = round % 2 == 0;
    Order(wins ? "duel 3" : "duel");
    auto rating = Ask().my_clan->rating;
    Order("until duel fin");
    auto after = Ask();
    EXPECT_EQ(after.duel_finished->state, wins ? "win" : "lose");
    EXPECT_EQ(after.my_clan->rating, rating + after.duel_finished->rating);
    EXPECT_EQ(Ask().duel_finished->state, "");
    Order(fmt::format("skip {}", after.till_renew));
    EXPECT_EQ(Ask().Status(), DuelStatus::new_);
  }
}

// The result waits for the player's last battle.
TEST_F(DuelRules, ABattleThatBeginsBeforeTheEndStillCounts) {
  Order(
      "seasoned|duel 2|until duel fin -60|board "
      "1,1,1,1,1,1,2,3,2,3,2,3,4,5,4,5,4,5,2,3,2,3,2,3,4,5,4,5,4,5,2,3,2,3,2,3");
  server.ask("/battle/duel_play");
  Order("skip 120|win");
  EXPECT_EQ(Ask().Status(), DuelStatus::run);
  EXPECT_TRUE(server.ask("/battle/duel_play").contains("no_duel"));  // but no other battle can begin now

  server.ask("/battle/pvp_turn", {{"path", "0:0,1:0,2:0"}});
  EXPECT_EQ(Ask().Status(), DuelStatus::fin);
  EXPECT_TRUE(server.player.state<DuelState>().last->attacks.back().is_won);
}

TEST_F(DuelRules, OnlyMembersOfALargeEnoughClanAttackAndOnlyThreeTimes) {
  // A clan that has just been founded is too small for duels.
  Order("level 25|clan founder|until duel run");
  EXPECT_TRUE(Ask().duel_forbidden);

  // Somebody who has joined during a duel can't take part in it.
  Order("clan none|skip 60|clan member|set main.clan.level 2");
  EXPECT_TRUE(Ask().no_involvement);
  EXPECT_TRUE(server.ask("/battle/duel_play").contains("no_attacks"));

  // After two victories, the player leaves his third and last battle.
  Order("duel 2");
  server.ask("/battle/duel_play");
  server.ask("/battle/exit");
  auto attacks = Ask().attack_data;
  EXPECT_EQ(attacks->play_cnt, 3);
  EXPECT_EQ(attacks->wins_cnt, 2);
  EXPECT_TRUE(attacks->no_next_rival);
  EXPECT_EQ(tally(server.player, Feat::duel_win, Period::ever), 2u);
  for (const char* path : {"/battle/duel_play", "/duels/rival_change", "/duels/buy_weak_hd"})
    EXPECT_TRUE(server.ask(path).contains("no_attacks")) << path;
}

TEST_F(DuelRules, TheRankingKnowsTheOpponents) {
  Order("seasoned|duel");
  auto opponents = Ask().opp_clan;
  auto entry = readAnswer<TopPack>(server.ask("/duels/tops", {{"key", "season"}}))->GetById(opponents->id);
  ASSERT_TRUE(entry);
  EXPECT_EQ(entry->value, static_cast<uint64_t>(opponents->rating));
}

TEST_F(DuelRules, ASeasonsEndRecordsThePlaceAndFillsTheShop) {
  Order("seasoned|give trophies:500|place duels 1");
  auto buy = [&] { return server.ask("/duels/shop_buy", {{"keyword", "chest"}}); };
  buy();
  EXPECT_TRUE(buy().contains("sold_out"));
  Order("until season");
  const auto& main = server.player.main;
  EXPECT_EQ(std::pair(main.duel_seasons.back()->place, main.clan->rating), std::pair(1, 0));
  EXPECT_EQ(readAnswer<TopPack>(server.ask("/duels/tops", {{"key", "season_prev"}}))->list[0]->id, main.clan->id);
  EXPECT_FALSE(buy().contains("sold_out"));
}
