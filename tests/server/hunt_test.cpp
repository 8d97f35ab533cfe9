// Tests the hunt event and its boxes, but not what happens in its battles. The last test is about the calendar
// event.
#include "game/events/hunt/hunt_answers.h"
#include "game/pvp/tops/top_answers.h"
#include "tests/server/server_bed.h"

namespace {
struct HuntRules : testing::Test, ServerBed {
  HuntRules() { orders("level 27|until hunt inprogress|give hunt_tokens:100;ruby:1000"); }
  Ptr<HuntPack> hunt() { return ask<HuntPack>("/hunt"); }
  // Returns the form for the perk at this place among those on offer.
  Form perk(int place) { return {{"key", nameOf(hunt()->RandomBuffs()[place])}}; }
  // Picks the perk at this place. Returns how many tokens the player has left.
  int64_t pick(int place) { return ask<HuntSelectBuffPack>("/hunt/select_buff", perk(place))->hunt_tokens; }
  // Fights against the boss. `result` is an order that decides the battle, such as "win".
  void fight(const Text& result) {
    begin("/battle/hunt_play");
    orders(result);
    playOut();
  }
};
}  // namespace

TEST_F(HuntRules, OnePickIsFreeAndEachCanBeTakenOnce) {
  EXPECT_EQ(refusal("/hunt/change_buffs"), "not_joined");
  EXPECT_TRUE(ask<BattlePack>("/battle/hunt_play")->no_event);
  ask<HuntJoinPack>("/hunt/join");
  EXPECT_EQ(refusal("/hunt/join"), "already_joined");
  EXPECT_EQ(pick(1), 100);
  EXPECT_EQ(refusal("/hunt/select_buff", perk(1)), "not_on_offer");
  EXPECT_EQ(refusal("/hunt/change_buffs"), "not_on_offer");
  EXPECT_EQ(pick(0), 90);
  EXPECT_EQ(hunt()->RandomSelect(), (List<int>{1, 0}));
}

TEST_F(HuntRules, ASecondAttemptCostsTokensAndAVictoryCallsTheNextBoss) {
  // The player weakens the boss and begins the battle, which uses up his attempt.
  orders("champion 5");  // he has joined the hunt, and the fifth boss is next
  EXPECT_TRUE(ask<HuntBuyWeakingPack>("/hunt/buy_weakings", {{"weaking", "null_buff"}})->done);
  EXPECT_EQ(begin("/battle/hunt_play")->boss_buffs.size(), 1u);
  EXPECT_TRUE(hunt()->no_attempt);
  EXPECT_EQ(refusal("/battle/hunt_play"), "no_attempt");

  // The player buys another attempt and wins.
  EXPECT_EQ(ask<HuntBuyBattlePack>("/hunt/buy_battle")->hunt_tokens, 80);
  fight("win");
  auto next = hunt();
  EXPECT_EQ(next->boss_id, 6);
  EXPECT_EQ(next->BossBuffs().size(), 2u);
  EXPECT_EQ(next->RandomBuffs().size(), 3u);
  EXPECT_TRUE(next->HasFreeBox() && next->NullBuffs().empty() && !next->no_attempt);

  // One box is free.
  ask<HuntBoxOpenPack>("/hunt/box_open", {{"method", "free"}});
  EXPECT_EQ(refusal("/hunt/box_open", {{"method", "free"}}), "no_box");
}

TEST_F(HuntRules, ABossCanBeWeakenedOnlySoOften) {
  ask<HuntJoinPack>("/hunt/join");
  const Text weakening = "boss_damage_reduction";
  auto buy = [&] { return ask<HuntBuyWeakingPack>("/hunt/buy_weakings", {{"weaking", weakening}})->done; };
  for (int left = global().GetBossWeakingByKey(weakening)->stack_count; left > 0; --left) EXPECT_TRUE(buy()) << left;
  EXPECT_FALSE(buy());
}

TEST_F(HuntRules, APassPaysTokensAndOneRestartADay) {
  orders("champion 2");
  EXPECT_EQ(refusal("/hunt/claim_tokens"), "no_event_pass");
  orders("give hunt_pass_common:1");
  EXPECT_EQ(ask<HuntClaimTokenPack>("/hunt/claim_tokens")->add_hunt_tokens, 10u);
  EXPECT_EQ(hunt()->tokens_buff, 0u);
  auto rubies = static_cast<int64_t>(profile().ruby);
  EXPECT_EQ(ask<HuntResetPack>("/hunt/reset")->ruby, rubies);
  EXPECT_EQ(ask<HuntResetPack>("/hunt/reset")->ruby, rubies - 60);
  orders("until day");
  EXPECT_EQ(hunt()->tokens_buff, 10u);
}

// Each event has its own gloves. Pieces that the player wins in an event count only for the gloves of this event.
// The gloves get their stars for 20, 60 and 120 pieces.
TEST_F(HuntRules, MaterialSewsTheGlovesOfItsOwnEvent) {
  constexpr int glovesOfHunt = 11, glovesOfMoon = 10, glovesOfVolcano = 12;
  auto stars = [&](int id) { return ask<MainPack>("/main")->GetGloves(id)->lvl; };
  orders("give gold_parts:60");
  EXPECT_EQ(stars(glovesOfHunt), 2);
  orders("until moon inprogress|give gloves_resource:19|until volcano inprogress|give gloves_resource:1");
  EXPECT_EQ(stars(glovesOfVolcano), 0);
  orders("until moon inprogress|give gloves_resource:1");
  EXPECT_EQ(stars(glovesOfMoon), 1);
}

TEST_F(HuntRules, BoxesHoldNothingForWhatIsComplete) {
  orders("give gloves:11;gloves:11;gloves:11;gloves:6;gloves:6;gloves:6;artifact_part:300;ruby:5000|champion 2");
  for (int pack = 0; pack < 5; ++pack)
    for (const auto& prize : ask<HuntBoxOpenPack>("/hunt/box_open", {{"method", "pack"}})->prize_ret) {
      EXPECT_NE(prize->AwardType, AwardType::gold_parts);
      EXPECT_NE(prize->AwardType, AwardType::common_resource);
      EXPECT_NE(prize->AwardType, AwardType::artifact_part);
    }
}

// The player opens ten boxes at once. As soon as he has the 120 pieces for the last star of the gloves, the further
// boxes must hold none. They come in twos, so he can get one too many.
TEST_F(HuntRules, BoxesOfAPackHoldNoPiecesOnceTheGlovesAreComplete) {
  for (int seed = 1; seed <= 5; ++seed) {
    orders(fmt::format("level 27|until hunt inprogress|give gold_parts:119;ruby:1000|champion 2|seed {}", seed));
    ask<HuntBoxOpenPack>("/hunt/box_open", {{"method", "pack"}});
    EXPECT_LE(stock(server.player, ResourceType::gold_parts), 121u);
  }
}

// The hunt is "ending" on the Monday after its week. So the boxes of this day count for a new week, but still for
// the same event.
TEST_F(HuntRules, TheBoardOfTheWholeEventGoesOnWhenItsWeekIsOver) {
  orders("count box 60|until hunt ending|count box 2");
  auto top = ask<TopPack>("/hunt/tops", {{"key", "boxop_all"}});
  EXPECT_EQ(top->my_value, 62u);
  EXPECT_EQ(top->list.size(), 50u);
  EXPECT_EQ(ask<TopPack>("/hunt/tops", {{"key", "boxop_day"}})->my_value, 2u);
}

TEST_F(HuntRules, TheCalendarGivesEachOpenDayOnce) {
  orders("set main.advent.collected 2");  // the list of the days whose gifts he has taken, here only day 2
  auto day = server.player.main.advent->day;
  auto collect = [&](int which) { return refusal("/main/advent_collect", {{"day", std::to_string(which)}}); };
  EXPECT_EQ(collect(2), "collected");
  EXPECT_EQ(collect(day + 1), "not_open");
  EXPECT_EQ(collect(1), "");
  EXPECT_EQ(collect(1), "collected");
}
