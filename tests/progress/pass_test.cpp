// Tests the season pass: its levels beyond 30, what the server refuses, and the change of the month.
#include "engine/ui/scroll_view.h"
#include "tests/running_game.h"

namespace {
struct Pass : RunningGame {
  void Open(const Text& orders) {
    Start("level 14|" + orders);
    Play("wait MainHomePage 20|pass 1|tap _passBlock|wait BattlePassPopup");
  }
  bool Refuses(int level, const Text& line) {
    return server.ask("/main/battlepass_collect", {{"level", std::to_string(level)}, {"type", line}})
        .contains("nothing_to_claim");
  }
  static Text LevelsUpTo(int last) { return last > 1 ? LevelsUpTo(last - 1) + "," + std::to_string(last) : "1"; }
};
}  // namespace

TEST_F(Pass, OneRowOffersTheLevelsBeyondThirtyInTurn) {
  constexpr int winsPerLevel = 8;
  constexpr int wins = 32 * winsPerLevel + 3;  // level 32, and 3 wins towards the next one
  Open(fmt::format("count win {}|set main.battlepass.free_col_id {}", wins, LevelsUpTo(31)));
  EXPECT_NEAR(Part("_scrollView")->get<ScrollView>()->share().y, 0, 0.01);
  Play("tap _coinsRow/_collectButton|wait AwardScreen|pass 1|tap AwardScreen|gone _collectButton");
  auto claim = server.received("/main/battlepass_collect").at(0);
  EXPECT_EQ(claim.field("level") + claim.field("type"), "32free");
  EXPECT_EQ(TextsOf("_coinsRow"), "33|Every level after 30 brings you coins!|380|3|/|8");
  EXPECT_FALSE(Part("_collectAllDot")->isActive());
}

TEST_F(Pass, APrizeIsGivenOnceOnAnOpenLineAndANewMonthBeginsAnew) {
  // The pass has reached level 2. So the player can take the free prize of this level, but only once.
  for (const char* order : {"level 14", "count win 17"}) server.order(order);
  EXPECT_FALSE(Refuses(2, "free"));
  EXPECT_TRUE(Refuses(2, "free"));
  EXPECT_TRUE(Refuses(3, "free"));

  // The pass has three lines of prizes. Premium opens the line "advanced", and a high league the line "luxury".
  EXPECT_TRUE(Refuses(1, "advanced"));
  server.order("give premium:1");
  EXPECT_FALSE(Refuses(1, "advanced"));
  EXPECT_TRUE(Refuses(1, "luxury"));
  for (const char* order : {"set main.profile.league 4", "until season"}) server.order(order);
  EXPECT_LT(server.player.main.profile->league, 4);
  EXPECT_FALSE(Refuses(1, "luxury")) << "the arena's season has ended, but the pass lasts for the whole month";

  // In the next month, the pass begins again at level 1, and only its free prizes can be taken.
  for (const char* order : {"until month", "count win 8"}) server.order(order);
  EXPECT_EQ(server.player.main.battlepass->level, 1);
  EXPECT_TRUE(Refuses(1, "advanced"));
  EXPECT_TRUE(Refuses(1, "luxury"));
  EXPECT_FALSE(Refuses(1, "free"));
}

TEST_F(Pass, ThereIsNoneBelowItsLevel) {
  Start("level 11|count win 30");
  Play("wait MainHomePage 20");
  EXPECT_FALSE(Part("_passBlock")->isActive());
  EXPECT_EQ(server.player.main.battlepass->level, 0);
}
