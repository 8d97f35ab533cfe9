// Tests how players get pulls in the spin event, and what pulls give.
#include "game/events/spin/spin_answers.h"
#include "tests/server/server_bed.h"

namespace {
struct SpinRules : testing::Test, ServerBed {
  // The 50 wins come before the event, so they bring no pulls.
  SpinRules() { orders("level 27|until volcano inprogress|count win 50|until spin_moon inprogress|give ruby:1000"); }
  Ptr<SpinPack> event() { return ask<SpinPack>("/spin"); }
  Ptr<SpinDoSpinPack> pull(const Text& method) { return ask<SpinDoSpinPack>("/spin/do_spin", {{"method", method}}); }
  bool refuses(const Text& method) { return !refusal("/spin/do_spin", {{"method", method}}).empty(); }
};
}  // namespace

// Every five wins bring a free pull, but at most three a day. The player can claim one more each day.
TEST_F(SpinRules, FreePullsHaveTheirDailyLimits) {
  EXPECT_TRUE(refuses("free"));
  orders("count win 7");
  EXPECT_EQ(event()->free_spins, 1u);
  EXPECT_EQ(event()->win_cnt, 2);
  orders("count win 40");
  ask<SpinClaimPack>("/spin/claim_spins");
  EXPECT_NE(refusal("/spin/claim_spins"), "");
  EXPECT_EQ(event()->free_spins, 4u);
  EXPECT_TRUE(refuses("free_pack"));
  pull("ads");
  pull("ads");
  EXPECT_TRUE(refuses("ads"));
  orders("until day");
  EXPECT_EQ(ask<MainPack>("/main")->SpinData()->day_spins, 1);
  EXPECT_FALSE(refuses("ads"));
}

TEST_F(SpinRules, PullsBringTheBannersStarsAndTheFortiethALook) {
  orders("count pull 13");
  EXPECT_EQ(pull("ruby")->new_banner_lvl, 0);
  EXPECT_EQ(pull("ruby")->new_banner_lvl, 1);
  orders("count pull 20");
  auto pack = pull("pack");
  EXPECT_EQ(pack->win_keys.size(), 10u);
  EXPECT_EQ((std::tuple{pack->banner_lvl, pack->new_banner_lvl, pack->banner_spins}), (std::tuple{1, 2, 45u}));
  EXPECT_TRUE(server.player.main.skins.contains("puffin"));
  orders("until spin_hunt inprogress");
  EXPECT_EQ(event()->banner_spins, 0u);
}

// The 40th pull of an event gives a skin. But this player already has both skins that pulls give, and a complete
// artifact. So he must get no skin twice, and no more pieces of the artifact.
TEST_F(SpinRules, NothingComesDownThatHeCantUse) {
  orders("give skin:puffin;skin:keeper;artifact_part:300;ruby:5000|count pull 38");
  auto artifact = server.player.main.EventArtifact();
  ASSERT_EQ(artifact->lvl, 5);
  auto piecesBefore = artifact->val;
  for (int pack = 0; pack < 8; ++pack) pull("pack");
  EXPECT_EQ(server.player.main.EventArtifact()->val, piecesBefore);
  EXPECT_EQ(server.player.main.skins, "male,female,puffin,keeper");
}
