// Tests the client's records of a clan with answers as a server would send them.
#include <gtest/gtest.h>

#include "engine/core/json.h"
#include "game/clans/live_clan.h"
#include "game/config/app_settings.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"

namespace {
// Gives each test a small price list of rooms. Tests load a clan with Read(), then feed it further
// answers or messages and check what it has become.
struct ClanState : testing::Test {
  ClanState() {
    ResetSingletons();
    // The cases below depend on these numbers. A clan of level 0 can build only fort_1. At level 1
    // it can choose between fort_2 and barracks_1, and lab_1 needs level 2.
    readData(R"({"items": [{"keyword": "fort_1", "tokens": 100}, {"keyword": "fort_2", "level": 1, "tokens": 900},
                           {"keyword": "barracks_1", "level": 1, "tokens": 200, "perk": "clan_place:2"},
                           {"keyword": "lab_1", "level": 2, "tokens": 10}]})",
             *AppSettings::Forts());
    AppSettings::Forts()->OnLoaded();
  }
  // This runs before `frames` and `data` are destroyed, so the singletons are reset while both
  // still exist.
  ~ClanState() override { ResetSingletons(); }

  static Ptr<LiveClan> Read(const Text& json) {
    auto clan = make<LiveClan>();
    clan->TakeOwnClan(*readAnswer<ClansPack>(json));
    return clan;
  }
  // The author is always user 7, so a test that looks at the author must load a user with this id.
  static Ptr<ClanMessage> Message(int id) {
    return readAnswer<ClanMessage>(fmt::format(R"({{"cms_id":{},"type":"msg","prf_id":"7"}})", id));
  }

  FreshData data;
  Frames frames;
};

// Only owners and supervisors may build.
TEST_F(ClanState, TheBuildDotIsLitForThoseWhoCanBuildSomething) {
  using enum ClanRankType;
  struct Case {
    ClanRankType rank;
    const char* clan;
    bool isLit;
  };
  // With 199 tokens at level 1, barracks_1 is too expensive, and the cheap lab_1 isn't open yet.
  // With 200 tokens and barracks_1 already built, only fort_2 for 900 is left. A running build
  // blocks all others, however many tokens there are.
  for (auto [rank, clan, isLit] : {Case{OWNER, R"("level":0,"clan_tokens":100)", true},
                                   {OWNER, R"("level":0,"clan_tokens":99)", false},
                                   {OFFICER, R"("level":0,"clan_tokens":100)", false},
                                   {SUPERVISOR, R"("level":1,"clan_tokens":200)", true},
                                   {SUPERVISOR, R"("level":1,"clan_tokens":199)", false},
                                   {SUPERVISOR, R"("level":1,"clan_tokens":200,"rooms":"barracks_1")", false},
                                   {SUPERVISOR, R"("level":1,"clan_tokens":999,"build_key":"barracks_1")", false},
                                   {SUPERVISOR, R"("level":2,"clan_tokens":999,"rooms":"barracks_1,lab_1")", false}}) {
    auto pack = Read(fmt::format(R"({{"priv_lvl":{},"clan":{{"id":"1",{}}}}})", static_cast<int>(rank), clan));
    EXPECT_EQ(pack->clan->CanBuild(), isLit) << nameOf(rank) << clan;
  }
}

TEST_F(ClanState, ABuildCountsFromItsAnswerAndEndsOnlyByItsOwnName) {
  auto clan = Read(R"({"clan":{"id":"1","level":1,"users_max":20}})")->clan;
  // Time passes between loading and the build, so 900 is reached only if the countdown starts at
  // the answer and not at the loading.
  gameClock.advance(600);
  clan->SetFromBuildRoom("barracks_1", *readAnswer<ClansBuildStartPack>(R"({"build_exp":900})"));
  EXPECT_EQ(clan->GetBuildExpTime(), 900);
  gameClock.advance(100);
  // The new time replaces the 800 that are left, and counts from this answer.
  clan->SetFromBuildSpeedup(*readAnswer<ClansBuildSpeedupPack>(R"({"build_exp":300})"));
  EXPECT_EQ(clan->GetBuildExpTime(), 300);

  // An answer that names another room, perhaps a late one, must not end the build of barracks_1.
  clan->SetFromBuildCheck(*readAnswer<ClansBuildCheckPack>(R"({"build_key":"lab_1"})"));
  EXPECT_TRUE(clan->IsBuilding());
  clan->SetFromBuildCheck(*readAnswer<ClansBuildCheckPack>(R"({"build_key":"barracks_1"})"));
  EXPECT_FALSE(clan->IsBuilding());
  EXPECT_EQ(clan->GetRoomIndex(ClanBuildType::barracks), 1);
  // The perk clan_place:2 of barracks_1 raises the limit from 20 to 22.
  EXPECT_EQ(clan->users_max, 22);
}

TEST_F(ClanState, AnIdBelowZeroIsNoClan) {
  MainPack player;
  // Zero is the edge: "0" is a clan, while an empty id isn't.
  for (auto [id, hasClan] : {std::pair("", false), {"-1", false}, {"0", true}}) {
    player.clan->id = id;
    EXPECT_EQ(player.HasClan(), hasClan) << id;
  }
}

TEST_F(ClanState, MessagesAreSortedByIdAndTheirAuthorIsOnline) {
  auto pack = Read(R"({"users":[{"id":"7","uptime":50}],"messages":[{"cms_id":100}]})");
  gameClock.advance(300);

  // AddNewMessage() returns whether the message is news. An old one isn't, but the chat gets it, too.
  for (int id : {103, 101, 102}) EXPECT_TRUE(pack->AddNewMessage(Message(id)));
  EXPECT_FALSE(pack->AddNewMessage(Message(101)));
  EXPECT_FALSE(pack->AddNewMessage(Message(99)));  // from an older page
  EXPECT_EQ(pack->GetFirstMessage()->cms_id, 99);

  // The loaded uptime was 50 and the clock has moved on since, so 0 can only come from the
  // messages of user 7.
  EXPECT_EQ(pack->users[0]->GetUptime(), 0) << "the author has just been online";
}

TEST_F(ClanState, WhoIsAcceptedAndThenAnnouncedCountsOnce) {
  auto pack = Read(
      R"({"clan":{"id":"1","users":1},"messages":[{"cms_id":5,"type":"req","prf_id":"7","text":"{\"level\":31}"}]})");
  // The player's own acceptance already adds the member. The announcement that follows must not
  // raise the number to 3.
  pack->FromAccept(pack->messages[0]);
  pack->AddNewMessage(readAnswer<ClanMessage>(R"({"cms_id":6,"type":"req_a","prf_id":"7"})"));
  EXPECT_EQ(pack->clan->users, 2);
  // The level comes from the text of the request, which is itself JSON inside a string.
  EXPECT_EQ(pack->GetUserById("7")->level, 31);
  const auto& request = pack->messages.back();  // the newest message is in front
  EXPECT_NE(request->flag, 0) << "the request counts as answered";
  EXPECT_TRUE(pack->IsAllMessagesReceived());
}

TEST_F(ClanState, AMemberWhoseRankTheServerHasNotSentCanLeave) {
  // User 7 has no priv_lvl here. The message must still remove him from the list and lower the
  // number of members from 2 to 1.
  auto pack = Read(R"({"clan":{"id":"1","users":2},"users":[{"id":"7"}],"messages":[{"cms_id":5}]})");
  pack->AddNewMessage(readAnswer<ClanMessage>(R"({"cms_id":6,"type":"leave","prf_id":"7"})"));
  EXPECT_FALSE(pack->GetUserById("7"));
  EXPECT_EQ(pack->clan->users, 1);
}
}  // namespace
