// What the server lets a player do with talents, gloves and banners.
#include "tests/server/ringside.h"

TEST(HeroRules, RefuseWhatThePlayerHasNotEarned) {
  struct {
    Text orders, path;
    Form form;
    Text refusal;
  } cases[] = {
      {"level 2", "/hero/talent_upgrade", {{"id", "5"}}, "no_talents"},
      {"level 2|give talent_pts:9", "/hero/talent_upgrade", {{"id", "50"}}, "talent_locked"},
      {"level 2|give talent_pts:9", "/hero/talent_upgrade", {{"id", "2"}}, "unknown_talent"},
      {"level 2|give talent_pts:9", "/hero/talent_upgrade", {{"id", "14"}}, "bad_selector"},
      {"level 2|give talent_pts:9", "/hero/talent_upgrade", {{"id", "14"}, {"selector", "boots,5:5:"}}, "bad_selector"},
      {"level 2|give talent_pts:9|set main.tal_data 5:5:", "/hero/talent_upgrade", {{"id", "5"}}, "max_level"},
      {"level 2|give ruby:900", "/hero/talents_reset", {}, "no_talents"},
      {"level 30|set main.profile.ruby 99", "/hero/talents_reset", {}, "no_ruby"},
      {"level 9|give ruby:900", "/hero/buy_gloves", {{"id", "3"}}, "low_level"},
      {"level 10|set main.profile.ruby 299", "/hero/buy_gloves", {{"id", "3"}}, "no_ruby"},
      {"level 10|give ruby:900", "/hero/buy_gloves", {{"id", "7"}}, "not_for_sale"},
      {"level 10|give ruby:900;gloves:3;gloves:3;gloves:3", "/hero/buy_gloves", {{"id", "3"}}, "not_for_sale"},
      {"level 10", "/hero/wear_gloves", {{"id", "3"}}, "not_owned"},
      {"level 10", "/hero/wear_banner", {{"id", "6"}}, "not_owned"},
  };
  for (const auto& [orders, path, form, refusal] : cases) {
    Ringside harbour;
    harbour.orders(orders);
    EXPECT_EQ(harbour.refusal(path, form), refusal) << orders << " " << path;
  }
}

TEST(HeroRules, ATalentKeepsItsFirstChoiceUntilAllAreForgotten) {
  Ringside harbour;
  harbour.orders("level 2|give talent_pts:4;ruby:100");
  for (const auto* choice : {"boots", "helmet"}) harbour.server.ask("/hero/talent_upgrade", {{"id", "14"}, {"selector", choice}});
  EXPECT_EQ(harbour.server.player.main.tal_data, "14:2:boots");
  EXPECT_EQ(harbour.profile().TalentsFree(), 2u);
  harbour.server.ask("/hero/talents_reset");
  EXPECT_EQ(harbour.server.player.main.tal_data, "");
  EXPECT_EQ(harbour.profile().TalentsFree(), 4u);
}
