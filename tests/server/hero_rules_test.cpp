// Tests what the server allows players to do with talents, gloves and banners, and what their perks do outside of
// battles.
#include "server/hero.h"
#include "tests/server/server_bed.h"

// Each case gives the player all but one of the things that the request needs, so the expected
// code names the one that is missing. For example, gloves 3 are refused with "low_level" at level
// 9 despite 900 rubies, and with "no_ruby" at level 10 with 299 rubies.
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
      {"level 30|set main.profile.ruby 99", "/hero/talents_reset", {}, "no_ruby"},  // has talents at this level
      {"level 9|give ruby:900", "/hero/buy_gloves", {{"id", "3"}}, "low_level"},
      {"level 10|set main.profile.ruby 299", "/hero/buy_gloves", {{"id", "3"}}, "no_ruby"},
      {"level 10|give ruby:900", "/hero/buy_gloves", {{"id", "7"}}, "not_for_sale"},
      {"level 10|give ruby:900;gloves:3;gloves:3;gloves:3", "/hero/buy_gloves", {{"id", "3"}}, "not_for_sale"},
      {"level 10", "/hero/wear_gloves", {{"id", "3"}}, "not_owned"},
      {"level 10", "/hero/wear_banner", {{"id", "6"}}, "not_owned"},
  };
  for (const auto& [orders, path, form, refusal] : cases) {
    // A new world for each case keeps the level, rubies and talents of one case out of the next.
    ServerBed world;
    world.orders(orders);
    EXPECT_EQ(world.refusal(path, form), refusal) << orders << " " << path;
  }
}

TEST(HeroRules, FromLevel20OnEverySecondUpgradeOfASlotCostsGoldenTokens) {
  Profile hero;
  List<Text> kinds;
  for (const char* level : {"19", "20", "21", "40", "41"}) {
    // The level is stored as text. An even level from 20 on asks for golden tokens for the next
    // upgrade, and an odd one for plain tokens: 20 and 40 give "tokens_gold", 21 and 41 give
    // "tokens".
    hero.es_helmet_level = level;
    updateHero(hero);
    // updateHero() fills this list from the level, so it must run before the list is read.
    kinds.push_back(hero.es_helmet_up_tokens.at(1));
  }
  EXPECT_EQ(kinds, (List<Text>{"tokens", "tokens_gold", "tokens", "tokens_gold", "tokens"}));
}

TEST(HeroRules, ATalentKeepsItsFirstChoiceUntilAllAreForgotten) {
  ServerBed world;
  world.orders("level 2|give talent_pts:4;ruby:100");
  for (const auto* choice : {"boots", "helmet"})
    world.server.ask("/hero/talent_upgrade", {{"id", "14"}, {"selector", choice}});
  // The entry reads id, level, choice. The second request raised the level to 2, but its "helmet"
  // did not replace "boots". Each level took one of the four points, so two are left.
  EXPECT_EQ(world.server.player.main.tal_data, "14:2:boots");
  EXPECT_EQ(world.profile().TalentsFree(), 2u);
  world.server.ask("/hero/talents_reset");
  EXPECT_EQ(world.server.player.main.tal_data, "");
  EXPECT_EQ(world.profile().TalentsFree(), 4u);
}

// Compares what the map gives to a player with a perk of 20 % and to a player without it.
TEST(HeroRules, PerksChangeWhatTheMapGives) {
  // Both helpers return references into the world's own save, so they are valid only as long as
  // that world lives.
  auto windmill = [](ServerBed& world) -> GmDatum& { return *world.server.player.main.gm_data.at(1); };
  auto pier = [](ServerBed& world) -> GmDatum& { return *world.server.player.main.gm_data.at(0); };
  // Returns the coins for a victory at the gold mine.
  auto spoils = [](ServerBed& world) {
    world.orders("until visit gold_mine");
    world.begin("/battle/play/", {{"type", "globalmap"}, {"glo_id", "101"}});
    world.orders("win");
    return static_cast<double>(world.playOut()->awards.at(0)->Value());
  };
  // Returns the seconds between two visitors with gadgets.
  auto pause = [](ServerBed& world) {
    // The first order only reaches a visit to measure from. Without it, the result would depend on
    // the time at which the world starts.
    world.orders("until visit gadget_rare");
    auto before = world.server.now();
    world.orders("until visit gadget_rare");
    return static_cast<double>(world.server.now() - before);
  };
  struct {
    Text perk;
    std::function<double(ServerBed&)> measure;
    // A factor of 1 means that the perk must leave this value alone: "base_coins" raises the
    // windmill's income but not the pier's.
    double factor;  // the value with the perk, divided by the value without it
  } cases[] = {
      {"base_coins", [&](ServerBed& world) { return windmill(world).am_sec; }, 1.2},
      {"base_coins", [&](ServerBed& world) { return pier(world).am_sec; }, 1},
      {"main_base_coins", [&](ServerBed& world) { return pier(world).am_sec; }, 1.2},
      {"gm_capacity_base", [&](ServerBed& world) { return static_cast<double>(windmill(world).capacity); }, 1.2},
      {"time_coins", spoils, 1.2},
      {"timeactivity_reduce_rare", pause, 0.8},
  };
  for (const auto& [perk, measure, factor] : cases) {
    // Both worlds get the same perk in the same place and differ only in its percentage, so
    // nothing else can shift the ratio.
    auto measureWith = [&](int percent) {
      ServerBed world;
      world.orders("seasoned|clan none|set main.tower_perks.0.keyword " + perk + "|set main.tower_perks.0.value " +
                   std::to_string(percent));
      return measure(world);
    };
    // An income of 120 with the perk and 100 without it would give 1.2. If the value without the
    // perk were 0, the quotient would not be finite and the check would fail.
    EXPECT_NEAR(measureWith(20) / measureWith(0), factor, 0.01) << perk;
  }
}
