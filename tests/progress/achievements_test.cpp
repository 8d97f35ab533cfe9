// Tests achievements: what a claim changes and reports, and that data of other players stays separate.
#include "engine/ui/slider.h"
#include "game/config/app_settings.h"
#include "game/config/files/achievements_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/player/global_stat_data.h"
#include "game/player/indicators/indicator_controller.h"
#include "tests/running_game.h"

namespace {
struct Achievements : RunningGame {
  Achievements() {
    EventController::AchievementAction.add([this](AchievementStatData& data) {
      heard.push_back(fmt::format("{} {} {} {} {} {}", data.action, data.item_name, data.item_category, data.star_value,
                                  data.achievements_level, data.achievements_exp));
    });
  }
  ~Achievements() override { EventController::AchievementAction.clear(); }

  static float Bar(const Text& medal) { return Part(medal)->find("_upSlider")->get<Slider>()->value(); }

  List<Text> heard;
};
}  // namespace

TEST_F(Achievements, StarsRaiseTheRankAndTheRankPaysOnce) {
  StartOnHeroPage("level 1|count win 20|count opponent 500|count crate 100");
  EXPECT_TRUE(IndicatorController::IsSignal<AchIndicatorSignal>());

  // The player collects the star of one achievement, then all others at once.
  Play("tap achievement_tab|tap achievement_1|see Win 20 battles|tap _selectBlock/_rewardButton|see Win 100 battles");
  EXPECT_EQ(TextsOf("_progressBlock"), "0|1|/|3|Stars to rank 1|240|1");
  Play("tap _claimAllStarButton|wait _progressBlock/_rewardButton");

  // Each rank needs 3 stars. The player gets 1, 3 and 1: with the second report, the first rank is full (3/3), and
  // with the third, 2 of the 5 stars count for the next rank (2/3).
  EXPECT_EQ(heard, (List<Text>{"claim battles_won battle 1 0 1/3", "claim_all opponents_beaten battle 3 0 3/3",
                               "claim_all crates_broken battle 1 1 2/3"}));
  EXPECT_FALSE(IndicatorController::IsSignal<AchStarSignal>());

  // With three stars, the player has reached the next rank, and gets its reward once.
  auto coins = Mine().profile->coins;
  Play("tap _progressBlock/_rewardButton|wait _progressBlock/_progressBar");
  EXPECT_EQ(Mine().profile->coins, coins + 240);
  EXPECT_EQ(Mine().profile->TalentsFree(), 1u);
  EXPECT_TRUE(IndicatorController::IsSignal<TalentsIndicatorSignal>());
  EXPECT_FALSE(IndicatorController::IsSignal<AchAwardSignal>());
  EXPECT_TRUE(server.ask("/hero/claim_rank_rewards").contains(R"("done":false)"));
  EXPECT_TRUE(server.ask("/hero/claim_all_ach_stars").contains("nothing_to_claim"));
}

TEST_F(Achievements, BarsRunUpFromWhereThePlayerSawThemLast) {
  StartOnHeroPage("level 1|count crate 20");
  Play("tap achievement_tab|pass 2|tap homeTab");
  server.order("count crate 40");
  Play("tap heroTab|tap achievement_tab|wait AchievementsPage");
  EXPECT_NEAR(Bar("achievement_5"), 0.2, 0.01);
  frames.pass(2);
  EXPECT_NEAR(Bar("achievement_5"), 0.6, 0.01);
}

TEST_F(Achievements, WhatIsEarnedOnATabIsThereOnTheNext) {
  StartOnHeroPage("level 1|count win 20|count opponent 500|count crate 20");
  Play("tap talent_tab|wait TalentPage|tap achievement_tab|pass 2|tap _claimAllStarButton");
  EXPECT_NEAR(Bar("achievement_5"), 0.2, 0.01) << "this achievement had nothing to claim";

  // The reward of the rank contains a talent point, which the player uses on another tab.
  Play("wait _progressBlock/_rewardButton|pass 1");
  Play("tap _progressBlock/_rewardButton|wait _progressBlock/_progressBar|pass 1|tap talent_tab|pass 0.5");
  EXPECT_FALSE(IndicatorController::IsSignal<TalentsIndicatorSignal>()) << "the player has the page open";
  Play("tap _upgaredeButton|pass 1");
  EXPECT_EQ(Mine().profile->tal_used_pts, 1u);

  // The server counts 40 more crates. That makes 60 of 100.
  server.order("count crate 40");
  Play("tap achievement_tab|pass 2");
  EXPECT_NEAR(Bar("achievement_5"), 0.6, 0.01);
}

TEST_F(Achievements, AStrangersAreNeverTakenForThePlayersOwn) {
  StartOnHeroPage("level 1|count win 20");
  Play("tap achievement_tab|wait AchievementsPage");
  Visit("60");
  Play("tap HeroPopup/achievement_tab|wait HeroPopup/AchievementsPage|tap closeButton");
  EXPECT_EQ(server.received("/hero/achievements").at(1).field("id"), "60");
  EXPECT_EQ(GlobalStatData::AchComplete(), 1);
  EXPECT_EQ(AppSettings::AchievementSave()->GetById(1)->progress, 20);
  Play("tap achievement_2|tap achievement_1|see Win 20 battles|tap _selectBlock/_rewardButton|see Win 100 battles");
  EXPECT_EQ(Mine().ach_info->stars, 1u);
}

TEST_F(Achievements, WithoutAnAnswerNothingChangesAndTheNextTouchAsksAgain) {
  StartOnHeroPage("level 1|count win 20");
  server.script("/hero/achievements", ScriptedAnswer::error("busy"));
  server.script("/hero/claim_ach_stars", ScriptedAnswer::error("busy"));
  Play("tap achievement_tab|pass 1|gone AchievementsPage|tap achievement_tab|tap _selectBlock/_rewardButton|pass 1");
  EXPECT_EQ(Mine().ach_info->stars, 0u);
  Play("tap _selectBlock/_rewardButton");
  EXPECT_EQ(Mine().ach_info->stars, 1u);
}
