// Tests what happens in a clan, and between clans, as time passes.
#include "game/clans/clan_answers.h"
#include "game/core/append_to.h"
#include "game/pvp/tops/top_answers.h"
#include "server/common/chat.h"
#include "server/common/other_players.h"
#include "tests/server/server_bed.h"

namespace {
// Lets a day pass. After an absence, the server simulates only what the members of the clan have done in the last
// eight hours. So the day passes in three parts.
const Text fullySimulatedDay = "skip 28800|skip 28800|skip 28800";

struct ClanTime : testing::Test, ServerBed {
  Ptr<ClansPack> tab() { return ask<ClansPack>("/clans"); }
  // Sets who can join the player's clan: from which level on, and whether freely ("public"), after a request
  // ("request") or not at all ("private").
  void setTerms(int level, const Text& type) {
    ask<DonePack>("/clans/edit", {{"min_level", std::to_string(level)}, {"type", type}});
  }
};
}  // namespace

TEST_F(ClanTime, RaisesThePlayersRankEveryWeekUpToSupervisor) {
  orders("level 27|clan member");
  for (auto rank : {ClanRankType::OFFICER, ClanRankType::SUPERVISOR, ClanRankType::SUPERVISOR}) {
    orders("until week");
    EXPECT_EQ(tab()->clan->RankType(), rank);
  }
}

// After two weeks without a visit, the player is removed from his clan. Then he gets an invitation every day.
TEST_F(ClanTime, TwoWeeksAwayCostHimHisPlaceAndEveryDayBringsAnInvitation) {
  orders("level 27|clan member");
  gameClock.advance(13 * daySeconds);
  EXPECT_FALSE(tab()->not_in_clan);
  gameClock.advance(14 * daySeconds);
  EXPECT_EQ(tab()->kicks.size(), 1u);
  auto invitations = tab()->invitations.size();
  orders("until day");
  EXPECT_EQ(tab()->invitations.size(), invitations + 1);
}

// In older saved games, the player's clan can have lost nearly all members, because they could leave it but never
// come back. Such a clan must fill up again.
TEST_F(ClanTime, AnAlmostEmptyClanFillsUpAndStaysHalfFull) {
  orders("level 27|clan member|set main.clan.users 5");
  Text everybody;
  for (int id : allOtherPlayers()) AppendTo(everybody, ',', std::to_string(id));
  orders("set roster.gone [" + everybody + "]");

  bool wasHalfFull = false;
  const auto& clan = *server.player.main.clan;
  for (int day = 0; day < 14; ++day) {
    orders(fullySimulatedDay);
    bool isHalfFull = 2 * clan.users >= clan.users_max;
    EXPECT_TRUE(isHalfFull || !wasHalfFull) << "day " << day;
    wasHalfFull |= isHalfFull;
  }
  EXPECT_TRUE(wasHalfFull);
}

// Of a long absence, the server simulates only the last hours. But the clan also gets the tokens that its members
// would have earned before.
TEST_F(ClanTime, TheClanEarnsTheSameTokensWhileThePlayerIsAway) {
  orders("level 27|clan member");
  const auto start = writeSave(server.player);
  for (int day = 0; day < 3; ++day) orders(fullySimulatedDay);
  auto tokens = tab()->clan->clan_tokens_all;

  server.player = readSave(start);
  auto before = tab()->clan->clan_tokens_all;
  orders(fmt::format("skip {}", 3 * daySeconds));
  EXPECT_EQ(tab()->clan->clan_tokens_all, tokens);
  EXPECT_GT(tokens, before + 1000);
}

TEST_F(ClanTime, TheRanksOfAllTimeShowTheTokensOfEachClansPage) {
  orders("level 27|clan member");
  auto ranks = ask<TopPack>("/clans/tops", {{"key", "all"}});
  ASSERT_FALSE(ranks->list.empty());
  for (const auto& row : ranks->list) {
    auto page = ask<ClansPack>("/clans/get_clan", {{"id", row->id}});
    EXPECT_EQ(page->clan->clan_tokens_all, row->value) << row->name;
  }
}

// The player has founded a clan. Others join it by themselves if it is public and their level is high enough.
TEST_F(ClanTime, ThoseComeToACaptainWhoMeetHisTerms) {
  orders("level 27|clan founder");
  setTerms(40, "public");
  orders("skip 1800");
  EXPECT_GE(tab()->users.size(), 4u);
  for (const auto& mate : membersOf(server.player)) EXPECT_GE(otherPlayer(mate->id).level, 40);

  orders("clan founder");
  setTerms(70, "public");
  orders("skip 1800");
  EXPECT_GE(tab()->users.size(), 3u);

  setTerms(999, "public");  // no player has this level
  auto aboard = tab()->users.size();
  orders("skip 1800");
  EXPECT_LE(tab()->users.size(), aboard);

  setTerms(18, "private");
  orders("skip 7200");
  EXPECT_LE(tab()->users.size(), aboard);
}

// The player has founded a clan that takes members after a request. Nobody may send two requests, and the player
// must be able to accept each of them.
TEST_F(ClanTime, OnlyPlayersWithoutAClanAskToJoinAndOnlyOnce) {
  orders("level 80|clan founder");
  for (int level : {18, 62}) {
    setTerms(level, "request");
    orders("skip 7200");
    std::set<Text> askers;
    auto requests = openRequests(server.player);
    for (const auto& request : requests) askers.insert(request->prf_id);
    EXPECT_EQ(askers.size(), requests.size());
    ASSERT_GE(requests.size(), 3u);
    for (const auto& request : requests) {
      auto answer =
          ask<ClansActionPack>("/clans/req_act", {{"cms_id", std::to_string(request->cms_id)}, {"action", "accept"}});
      EXPECT_TRUE(answer->accept) << level;
    }
  }
}
