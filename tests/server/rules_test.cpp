// Tests the common rules that all features of the local server use.
#include <chrono>

#include "engine/core/log.h"
#include "game/core/find.h"
#include "game/progress/pass/pass_requests.h"
#include "game/shop/shop_answers.h"
#include "server/clans/membership.h"
#include "server/common/chat.h"
#include "server/common/leaderboards.h"
#include "server/common/other_players.h"
#include "tests/server/server_bed.h"

namespace {
// Counts how often the server has ended a day and a season. It is saved with the player's state.
struct Turnovers {
  RECORD(Turnovers);
  FIELD(days, int) = 0;
  FIELD(seasons, int) = 0;
  FIELD(wins_of_last_day, uint64_t) = 0;
};
STATE(test_turnovers, Turnovers);

// These two blocks add rules to the server. It runs them when a day or a season has ended.
AT_END_OF(day, GameServer& server, int64_t ended) {
  ++server.player.state<Turnovers>().days;
  server.player.state<Turnovers>().wins_of_last_day = tally(server.player, Feat::win, Period::day);
}
AT_END_OF(season, GameServer& server, int64_t ended) { ++server.player.state<Turnovers>().seasons; }

struct ServerRules : testing::Test, ServerBed {
  Ptr<MainPack> main() { return ask<MainPack>("/main"); }
  // Gives `prizes` to the player. Returns the types of the awards that he gets, for example "amp_resource tower_perk".
  Text given(const Text& prizes) {
    Text kinds;
    for (const auto& award : give(server, prizes)) {
      if (!kinds.empty()) kinds += " ";
      kinds += award->type_;
    }
    return kinds;
  }
};
}  // namespace

// Lets the server answer the request "/test/buy_coins", which only these tests send. It sells 1000 coins for 40
// rubies.
ENDPOINT("/test/buy_coins", GameServer& server, const BuyCoinsPost& post, BuyCoinsPack& answer) {
  if (post.key != "1") throw Refusal("unknown_key");
  payRubies(server.player, 40, answer);
  answer.coins_add = 1000;
  stock(server.player, ResourceType::coins) += answer.coins_add;
}

// Lets the server answer the request "/test/video". It grants prizes for a video, but only once a day.
ENDPOINT("/test/video", GameServer& server, const NoForm&, DonePack& answer) {
  give(server, "gadget;tal_pcs:25");
  count(server, Feat::chest);
  useToday(server.player, "test", 1);
}

TEST_F(ServerRules, PayingCountsTowardsStarsAndWhoCannotPayKeepsAll) {
  // For each 1000 rubies that the player spends, he earns three stars.
  orders("set spending.spent 980");
  auto bought = ask<BuyCoinsPack>("/test/buy_coins", {{"key", "1"}});
  EXPECT_EQ(bought->ruby, 10u);
  EXPECT_EQ(bought->rb_spent, 20);
  EXPECT_EQ(bought->rb_stars, 3);
  EXPECT_EQ(refusal("/test/video"), "");

  // A request or an order that is refused must change nothing.
  auto before = writeSave(server.player);
  EXPECT_EQ(refusal("/test/buy_coins", {{"key", "1"}}), "no_ruby");
  EXPECT_EQ(refusal("/test/video"), "day_limit");
  EXPECT_EQ(refusal("/quests/test/video"), "unknown_request");
  for (const char* order :
       {"give ruby:5;nonsense", "give gadget:rare:water", "give coins:-1", "set main.profile.nobody 1",
        "set main.profile.ruby x", "level 0", "level 3 4", "until never", "count luck 1", "prize chest:none",
        "prize collection:1", "mate msg", "sail away", ""})
    EXPECT_THROW(server.order(order), Refusal) << order;
  EXPECT_EQ(writeSave(server.player), before);

  // The limit of videos is for one day.
  orders("until day");
  EXPECT_EQ(refusal("/test/video"), "");
}

// Sends every request with several forms, most of which make no sense. The server must never fail, and a request
// that it refuses must change nothing.
TEST_F(ServerRules, EveryRequestIsAnsweredOrRefusedWhateverItsFormSays) {
  // An empty form, and forms in which all fields have the same value.
  List<Form> forms{{}};
  for (const char* value : {"1", "-1", "2000000000", "nonsense"}) {
    auto& form = forms.emplace_back();
    for (const char* name : {"id", "key", "keyword", "type", "index", "level", "count", "day", "slot", "path", "glo_id",
                             "prf_id", "cln_id"})
      form.emplace_back(name, value);
  }

  for (const char* player : {"fresh", "seasoned"}) {
    orders(player);
    const auto before = writeSave(server.player);
    for (const auto* endpoint : rules<const Endpoint*>()) {
      Text path(endpoint->path);
      if (path.starts_with("/test/")) continue;

      for (const auto& form : forms) {
        auto reason = refusal(path, form);
        auto request = fmt::format("{} {} {}", player, path, writeTable(form));
        EXPECT_NE(reason, "server_error") << request;

        bool isAccepted = reason.empty();
        if (isAccepted) server.player = readSave(before);
        else EXPECT_TRUE(writeSave(server.player) == before) << request;
      }
    }
  }
}

// Some prizes are pieces, for example of a talent point. When the pieces make up a whole one, the answer lists it
// after the pieces.
TEST_F(ServerRules, GrantingAppendsWhatItFillsUp) {
  orders("level 30");
  EXPECT_EQ(given("tal_pcs:23"), "tal_pcs talent_pts talent_pts");
  EXPECT_EQ(profile().tal_pcs, 3u);

  // Every 30 pieces bring a star for a pair of gloves. After the third and last star, the player always has 30
  // pieces.
  EXPECT_EQ(given("common_resource:200"), "common_resource gloves gloves gloves");
  EXPECT_EQ(profile().resources_cnt, 30u);

  EXPECT_EQ(given("artifact_part:31"), "artifact_part artifact artifact");

  // The pieces go to the tower's amplifier of the day, and tests begin on a Thursday. Its first four levels need ten
  // pieces each. The fifth needs twenty, and also brings a perk.
  EXPECT_EQ(given("amp_resource:61"), "amp_resource tower_perk");
  const auto& amplifierOfThursday = *server.player.main.tower_data->tower_amps.t4;
  EXPECT_EQ(amplifierOfThursday.lvl, 5);

  // A collection has five different jewels. The second `ring1` doesn't count, so the necklace completes the
  // collection.
  for (const char* piece : {"ring1", "ring1", "ring2", "bracelet1", "bracelet2"})
    EXPECT_EQ(given(Text("jewelry:legendary::kraken_") + piece), "jewelry");
  EXPECT_EQ(given("jewelry:legendary::kraken_necklace"), "jewelry collection_gloves");
  EXPECT_TRUE(server.player.main.HasGlove(13));

  EXPECT_EQ(given("legendary_part:20"), "legendary_part jewelry");

  // "coins:0" stands for the usual amount at the player's level.
  constexpr uint64_t usualCoins = 700;
  EXPECT_EQ(roll(server, "coins:0")[0]->Value(), usualCoins);
  EXPECT_EQ(roll(server, "coins:dynamic:2")[0]->Value(), 2 * usualCoins);
}

TEST_F(ServerRules, ChestsAndGiftsHavePrizesAtAnyLevelAndTestsCanOrderThem) {
  for (const char* level : {"level 1", "level 200"}) {
    orders(level);
    for (auto chest : valuesOf<ChestType>())
      if (chest != ChestType::none) EXPECT_FALSE(grant(server, loot(server, chest)).empty()) << nameOf(chest);
    for (const char* occasion : {"champion", "path", "third_fight", "last_fight", "fortieth_pull"})
      for (int turn = 1; turn <= 4; ++turn) grant(server, gift(server, occasion, turn));
    for (const auto& pull : global().spin_draw_awards) give(server, pull->award);
    for (const auto& prize : global().tower_boxes_loot) give(server, prize);
  }

  // This chest has five rare items and a legendary one.
  auto items = loot(server, ChestType::ruby_equipment);
  auto isRare = [](const auto& award) { return award->data && award->data->rarity == "rare"; };
  EXPECT_EQ(std::ranges::count_if(items, isRare), 5);
  EXPECT_EQ(items.back()->data->rarity, "legendary");

  // The order `prize` replaces the contents of the next chest. The chest after that has its usual contents again.
  orders("prize skin:diver");
  EXPECT_EQ(loot(server, ChestType::daily).at(0)->value, "diver");
  EXPECT_GT(loot(server, ChestType::daily).size(), 1u);
}

// A skin can be won only once. If the player has it already, the list must show the prize that comes instead.
TEST_F(ServerRules, TheSeasonPassGivesWhatItsListTells) {
  orders("level 30|until theme kraken");
  main();  // the client always loads the player's state before the list
  orders("give premium:30;skin:diver|set main.profile.league 5|set main.battlepass.level 30");
  auto list = ask<BattlepassListPack>("/main/battlepass_list");
  const auto& file = config<BattlepassSettingData>().battlepass_tmpl_default;
  int skins = 0;
  for (size_t i = 0; i < 30; ++i) {
    for (auto tier : {BattlePassType::free, BattlePassType::advanced, BattlePassType::luxury}) {
      // The client knows the usual prizes from the settings. If the server's list names the same prize as the
      // settings, the player gets both amounts together.
      auto listed = list->battlepass_list[i]->Prize(tier);
      auto inSettings = file[i]->Prize(tier);
      if (listed.text.empty()) continue;
      if (listed.text == inSettings.text) listed.amount += inSettings.amount;

      Form level{{"level", std::to_string(i + 1)}, {"type", nameOf(tier)}};
      auto got = ask<BattlepassCollectPack>("/main/battlepass_collect", level)->prize_ret.front();
      got->Init();
      if (got->AwardType == AwardType::skin) ++skins;

      // Only resources have an amount that can be compared.
      bool isResource = got->ResourceType != ResourceType::none && got->AwardType != AwardType::booster;
      if (!isResource) continue;
      auto where = fmt::format("level {}, {}: {}", i + 1, nameOf(tier), listed.text);
      EXPECT_EQ(got->Value(), listed.amount) << where;
      EXPECT_EQ(got->AwardType, Enums::FixAwardType(enumOf<AwardType>(listed.text))) << where;
    }
  }
  EXPECT_EQ(skins, 1);
}

// Another seed must lead to other prizes and opponents. The same seed must lead to the same answers.
TEST_F(ServerRules, TheSameSeedGivesTheSameGame) {
  const auto start = writeSave(server.player);
  auto play = [&](int seed) {
    server.player = readSave(start);
    orders(fmt::format("seed {}|level 30|give ruby:5000;gadget;chest:premium|clan member|skip 90000", seed));
    Text answers;
    for (const char* path : {"/main", "/shop", "/arena", "/quests", "/clans", "/battle/play/"}) {
      EXPECT_EQ(refusal(path), "") << path;
      answers += server.ask(path);
    }
    return answers + writeSave(server.player);
  };
  const auto first = play(7);
  EXPECT_TRUE(play(7) == first);
  EXPECT_FALSE(play(8) == first);
}

TEST_F(ServerRules, AYearAwayIsSettledAtOnceAndEachTurnoverOnce) {
  orders("seasoned|count win 35");  // a seasoned player begins with 5 wins and 640 rubies
  frames.run(1, 365.0 * daySeconds);
  auto start = std::clock();
  auto state = main();
  RecordProperty("ms", static_cast<int>((std::clock() - start) * 1000 / CLOCKS_PER_SEC));
  // After a year without requests, the server should answer in 50 ms. The limit is higher, because sanitizers
  // make the program slower.
  EXPECT_LT(std::clock() - start, CLOCKS_PER_SEC / 4);
  const auto& turnovers = server.player.state<Turnovers>();
  EXPECT_EQ(turnovers.days, 1);
  EXPECT_EQ(turnovers.seasons, 1);
  EXPECT_EQ(turnovers.wins_of_last_day, 40u);
  EXPECT_EQ(tally(server.player, Feat::win, Period::month), 0u);
  EXPECT_EQ(tally(server.player, Feat::win, Period::ever), 40u);
  EXPECT_EQ(state->premium->expire, 0);
  EXPECT_EQ(state->premium->ruby_amount, global().premium_ruby_mine_capacity);  // the rubies wait in the grotto
  EXPECT_EQ(state->top_wins.at(0)->place, 1);
  EXPECT_EQ(state->profile->ruby, 740u) << "the first place has brought 100 rubies";
  EXPECT_TRUE(main()->top_wins.empty());  // news is sent only once

  frames.run(1, 9 * 365.0 * daySeconds);
  state = main();
  EXPECT_GT(state->current_battlepass->exp_stamp, 0);
  EXPECT_FALSE(state->current_battlepass->set_keyword.empty());
}

// The system's clock is three days ahead during one request, and then right again. Energy must come back as usual, and
// no day may end twice.
TEST_F(ServerRules, AClockThatOnceStoodAheadStopsNothing) {
  auto wall = gameClock.readWall;
  constexpr int64_t ahead = 3 * daySeconds;
  gameClock.readWall = [&] { return wall() + ahead; };
  main();
  gameClock.readWall = wall;
  auto days = server.player.state<Turnovers>().days;

  constexpr double minutesPerPoint = 8;
  server.player.main.energy->count = 10;
  frames.run(1, 100.0 * minuteSeconds);
  EXPECT_NEAR(main()->energy->count, 10 + 100 / minutesPerPoint, 0.01);

  frames.run(1, ahead);
  main();
  EXPECT_EQ(server.now(), static_cast<int64_t>(gameClock.wall())) << "caught up";
  EXPECT_EQ(server.player.state<Turnovers>().days, days) << "no day ends twice";
}

TEST_F(ServerRules, EventsAndDuelsPassThroughAllTheirStates) {
  orders("level 30|clan member|duel|until moon announce -1");  // one second before the event is announced
  EXPECT_EQ(main()->current_event->State(), EventState::none);
  for (const char* state : {"announce", "inprogress", "ending"}) {
    orders(Text("until moon ") + state);
    auto event = main()->current_event;
    EXPECT_EQ(event->keyword + " " + event->state, Text("moon ") + state);

    // The countdown of each state runs until the next one begins.
    auto endOfState = event->end_date;
    if (event->state == "announce") endOfState = event->start_date;
    if (event->state == "ending") endOfState += event->ending_h * hourSeconds;
    EXPECT_EQ(server.now() + event->exp_stamp, endOfState);

    constexpr int thursday = 4;
    EXPECT_EQ(weekdayOf(event->start_date), thursday);
  }
  for (const char* status : {"new", "run", "fin", "new"}) {
    orders(Text("until duel ") + status);
    EXPECT_EQ(main()->duel->status, status);
  }

  // The clan builds the fort of level 5. The clan has the level of its fort.
  orders("set main.clan.build_key fort_5|set main.clan.build_exp 600|until built");
  EXPECT_EQ(server.player.main.clan->level, 5);
  EXPECT_TRUE(server.ask("/clans/build_check").contains("fort_5"));
}

TEST_F(ServerRules, SavesOfAnOlderServerAndOfThisOneLoad) {
  server.player = readSave(
      R"({"now": 1700000000, "gone": [1], "main": {"profile": {"id": "7", "level": 12, "coins": 5}, "energy": null}})");
  EXPECT_EQ(main()->profile->coins, 5u);
  EXPECT_THROW(readSave("{}"), BadData);

  // A save of this server must contain everything that it was written from.
  orders("seasoned|count pull 3|give valor_marks:9");
  begin();
  auto saved = writeSave(server.player);
  EXPECT_EQ(writeSave(readSave(saved)), saved);
}

TEST_F(ServerRules, ADamagedValueInASaveCostsOnlyItself) {
  Text lines;
  auto listening = listenToLog([&](LogLevel, const Text& line) { lines += line + "\n"; });

  // `ruby`, `gadgets` and `days` have the wrong type.
  server.player = readSave(R"({"main": {"profile": {"id": "7", "level": 12, "ruby": [9], "coins": 5}, "gadgets": 3},
                               "test_turnovers": {"days": {"first": 1}, "seasons": 4}})");
  EXPECT_EQ(main()->profile->coins, 5u);
  EXPECT_EQ(profile().level, 12);
  EXPECT_EQ(profile().ruby, 0u);
  EXPECT_EQ(server.player.state<Turnovers>().days, 0);
  EXPECT_EQ(server.player.state<Turnovers>().seasons, 4);
  EXPECT_TRUE(lines.contains("main.profile.ruby")) << lines;
  EXPECT_TRUE(lines.contains("test_turnovers.days")) << lines;

  // Empty entries of a list are dropped.
  server.player =
      readSave(R"({"main": {"profile": {"id": "7", "level": 12}, "gloves": [null, {"id": 3}, null, {"id": 5}]}})");
  ASSERT_EQ(main()->gloves.size(), 2u);
  EXPECT_EQ(server.player.main.gloves[0]->id, 3);
  EXPECT_EQ(server.player.main.gloves[1]->id, 5);
}

// The server invents the other players. On the leaderboard, in their profile and in their clan, each must have
// the same name and equipment.
TEST_F(ServerRules, ANameIsTheSamePersonEverywhere) {
  orders("level 30|clan member|count win 9|until day -60");  // a minute before midnight
  auto top = board(server, Leaderboard::wins, Period::day);
  ASSERT_EQ(top.list.size(), 100u);
  EXPECT_TRUE(std::ranges::is_sorted(top.list, std::greater(), [](const auto& entry) { return entry->value; }));
  EXPECT_EQ(top.list.at(static_cast<size_t>(main()->my_top_place - 1))->id, profile().id);
  EXPECT_LE(main()->my_top_place, 50);

  auto first = otherPlayer(std::stoi(top.list[0]->id));
  EXPECT_EQ(top.list[0]->nick, heroOf(first).profile->nick);
  EXPECT_EQ(top.list[0]->equipment, wornText(heroOf(first)));
  EXPECT_EQ(top.list[0]->cln_name, clanWithMembers(server.player, first.clanId).clan->name);
  EXPECT_TRUE(clanWithMembers(server.player, first.clanId).members.has(first.id));

  // No two clans have the same name.
  std::set<Text> names;
  for (int id : allClans()) names.insert(clanWithMembers(server.player, id).clan->name);
  EXPECT_EQ(names.size(), 120u);
}

// The order `place` puts the player on a place of a leaderboard. He must keep this place until the awards are given.
TEST_F(ServerRules, AnOrderedPlaceHoldsUntilItIsRewarded) {
  orders("level 30|clan member|set main.clan.users 5");  // too few members to win prizes on the other leaderboards
  orders("place wins 37|place arena 2|place crew_tokens 1|set main.clan.prestige_marks 13");
  EXPECT_EQ(board(server, Leaderboard::wins, Period::day).list[36]->id, profile().id);
  EXPECT_EQ(board(server, Leaderboard::crew_tokens, Period::week).list[0]->id, server.player.main.clan->id);
  orders("until week");
  auto state = main();
  ASSERT_EQ(state->top_wins.size(), 2u);
  EXPECT_EQ(state->top_wins[0]->ruby, 15u);
  EXPECT_EQ(state->top_wins[1]->keyword, "arena_week");
  EXPECT_EQ(state->arena_tickets, 20u);
  EXPECT_EQ(state->clan->top_tokens_week_place, 1);
  EXPECT_EQ(state->clan->prestige_marks, 3u) << "5 more for the first place; then the clan has paid 15 for its emblem";
  orders("place wins 101");
  EXPECT_EQ(main()->my_top_place, 0);
}

// The invented players must go on winning battles, so that the leaderboards change.
TEST_F(ServerRules, TheOthersPlayOnForTheBoardsOfAllTime) {
  orders("level 30");
  auto best = [&] { return board(server, Leaderboard::wins, Period::ever).list[0]->value; };
  auto before = best();
  orders(fmt::format("skip {}", 30 * daySeconds));
  EXPECT_GT(best(), before);
}

// If the player has a much higher level or rating than an invented player, that one gets more health, so that he
// stays a worthy opponent. His level must stay the same.
TEST_F(ServerRules, InventedPlayersKeepUpWithAPlayerWhoHasOutgrownThem) {
  constexpr int rival = 80;  // his id, which is also his level
  auto healthAgainst = [&](const Text& player) {
    orders(player);
    return sheetOf(server.player, rival).profile->health;
  };
  auto usual = healthAgainst("level 60");
  EXPECT_EQ(healthAgainst("level 80"), usual);
  EXPECT_GT(healthAgainst("level 60|rating 3000"), usual);
  EXPECT_GT(healthAgainst("level 100"), usual);
  EXPECT_EQ(sheetOf(server.player, rival).profile->level, 80);
}

TEST_F(ServerRules, TheClanChatsAndAnswers) {
  orders("level 30|clan member");
  EXPECT_TRUE(chatPage(server.player, 1, /*wantsNewer=*/true).empty());

  // The player writes a message. Some seconds later, a member answers, and the phone gets a push.
  auto hello = messageBy(server.player, thePlayer, ChatMessageType::msg);
  int number = postToChat(server, hello);
  orders("skip 25");
  auto page = chatPage(server.player, number, /*wantsNewer=*/true);
  ASSERT_EQ(page.size(), 1u);
  EXPECT_EQ(page[0]->uptime, 5);
  constexpr size_t pushOfAnswer = 1;  // after the push of the player's own message
  EXPECT_EQ(takePushes(server.player).at(pushOfAnswer).topic, "ClanChat" + server.player.main.clan->id);

  // Members can write messages of all kinds. `kick` is left out, because it would remove the player from the
  // clan.
  orders("give clan_tokens:5000|set main.clan.users 8");
  for (auto type : valuesOf<ChatMessageType>()) {
    if (type == ChatMessageType::none || type == ChatMessageType::kick) continue;
    if (type == ChatMessageType::priv_d) orders("clan officer");
    orders("mate " + nameOf(type));
    EXPECT_EQ(chatPage(server.player, 1, /*wantsNewer=*/true)[0]->MessageType(), type);
  }

  // Members go on writing, but never the same text twice in a row. The server keeps the last 200 messages.
  for (int day = 0; day < 10; ++day) orders("until day");
  size_t kept = 0;
  Text textBefore;
  page = chatPage(server.player, INT32_MAX, /*wantsNewer=*/false);
  while (!page.empty()) {
    for (const auto& message : page) {
      EXPECT_TRUE(message->MessageType() != ChatMessageType::msg || message->text != textBefore) << textBefore;
      textBefore = message->text;
      ++kept;
    }
    int oldest = page.back()->cms_id;
    page = chatPage(server.player, oldest, /*wantsNewer=*/false);
  }
  EXPECT_EQ(kept, 200u);

  // A player who has been removed from the clan no longer sees its chat.
  orders("mate kick");
  EXPECT_FALSE(main()->HasClan());
  EXPECT_EQ(takePushes(server.player).back().keyword, "Clan_data");
  EXPECT_TRUE(chatPage(server.player, 1, /*wantsNewer=*/true).empty());
}

// At level 2, the player gets his first gadget and his first boots. Their level must be low enough to wear them.
TEST_F(ServerRules, WhatOpensASlotCanBeWorn) {
  for (int seed = 0; seed < 10; ++seed) {
    orders(fmt::format("seed {}|fresh|set main.profile.level 2|give gadget:common:fire;equipment:common:boots", seed));
    EXPECT_LE(main()->gadgets[0]->level, 2);
    EXPECT_LE(main()->equipment[0]->level, 2);
  }
}

TEST_F(ServerRules, EachDayBringsAnotherOfferWhichKeepsItsContents) {
  orders("level 24");
  EXPECT_TRUE(main()->offers.empty());
  orders("level 11|offers on");
  EXPECT_TRUE(main()->offers.empty());

  // Each day has another offer. Its contents stay the same whenever the client asks.
  orders("level 24|offers on");
  std::set<int> offersOfAllDays;
  for (int day = 0; day < 8; ++day) {
    auto offers = main()->offers;
    ASSERT_LE(offers.size(), 1u);
    if (!offers.empty()) {
      offersOfAllDays.insert(offers[0]->off_id);
      EXPECT_EQ(offers[0]->buffer, main()->offers[0]->buffer);
    }
    orders("until day");
  }
  EXPECT_EQ(offersOfAllDays.size(), 8u);

  // At level 25, two offers without a time limit come in addition to offer 3, which is ordered here.
  orders("level 25|offers on|offer 3");
  auto offers = main()->offers;
  ASSERT_EQ(offers.size(), 3u);
  offers[0]->Init();
  EXPECT_EQ(offers[0]->GetItemData(0)->rarity, "rare");
  EXPECT_GT(offers[0]->GetResourceCount(ResourceType::equipment_tokens), 100u);

  // An offer that is shown only once is gone when the player has skipped it.
  EXPECT_TRUE(offers[1]->IsOnce());
  server.ask("/main/offer_skip", {{"off_id", std::to_string(offers[1]->off_id)}});
  EXPECT_EQ(main()->offers.size(), 2u);

  orders("until spin_hunt inprogress");
  EXPECT_TRUE(main()->event_offers.offer_2);
}
