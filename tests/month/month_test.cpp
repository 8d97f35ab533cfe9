// Lets a robot play a new player's first day in three sittings. The following command lets it play a whole month,
// and prints a line for each day:
//
//   KESTROW_DAYS=30 build/tests --gtest_filter='Month.*' | grep ^day
//
// KESTROW_SEED=7 gives the server other random numbers, so that other prizes and opponents come.
#include <gtest/gtest.h>

#include "engine/core/log.h"
#include "engine/draw/screen.h"
#include "game/player/clan.h"
#include "game/player/main_server_data.h"
#include "game/shell/main_controller.h"
#include "server/common.h"
#include "tests/journeys.h"
#include "tests/month/robot.h"
#include "tests/red_dots.h"

namespace {
constexpr double hour = 3600, day = 24 * hour;
constexpr double sittings[] = {0, 4.5 * hour, 9 * hour};  // seconds since 13:00
// To save time, a frame lasts this many times longer than on a phone.
constexpr double menuHaste = 6, battleHaste = 15;

// The player's level when each feature opens, see docs/world.md. The main menu, which leads to them, first
// appears at level 2.
const Map<Text, int> openingLevels{{"quests", 2},        {"shop", 5},         {"map", 8},        {"gloves", 10},
                                   {"leaderboards", 10}, {"season pass", 12}, {"calendar", 12},  {"arena", 14},
                                   {"clans", 18},        {"events", 18},      {"lighthouse", 20}};
// The level that the robot should reach by each of these days. A difference of up to 25 % plus 4 levels is
// allowed. If it is larger, the game is too hard or too easy.
const Map<int, int> levelOfDay{{1, 10}, {3, 20}, {6, 30}, {17, 50}, {28, 60}};
constexpr double levelSpread = 0.25;
constexpr double extraLevels = 4;

// Returns the values that must be the same in the client and in the server.
Text standing(const MainPack& main) {
  const auto& hero = *main.profile;
  return fmt::format("level {}, health {}, damage {}, rating {}, league {}, clan {}", hero.level, hero.health,
                     hero.damage, hero.rating, hero.league, main.clan->id);
}

void report(int today, const Robot& robot, const Player& player, int64_t requests) {
  const auto& profile = *player.main.profile;
  fmt::print("day {:2}: {} requests, level {}, upgrades {}/{}, {} coins, {} rubies, rating {}, {} battles, {} lost;",
             today, requests, profile.level, profile.health_level, profile.damage_level, profile.coins, profile.ruby,
             profile.rating, robot.hands.battles, robot.hands.defeats);
  for (auto feat : {Feat::map_win, Feat::activity, Feat::thief, Feat::arena_win, Feat::floor, Feat::duel_win,
                    Feat::chest, Feat::talent_points, Feat::pull, Feat::box})
    fmt::print(" {} {}", nameOf(feat), tally(player, feat, Period::ever));
  fmt::print("\n");
  std::fflush(stdout);
}
}  // namespace

TEST(Month, ANewPlayerFindsHisWay) {
  int days = std::max(std::atoi(environment("KESTROW_DAYS").c_str()), 1);
  JourneyBed bed;
  auto refusals = listenToLog([](LogLevel, const Text& line) {
    EXPECT_FALSE(line.contains(R"("error":1)") && !line.contains("session_expired")) << line;
  });

  bed.server.order("fresh");
  auto seed = environment("KESTROW_SEED");
  bed.server.order("seed " + (seed.empty() ? "5" : seed));
  Screen::current().resize(Screen::design);
  JourneyBed::openGame();

  Journey journey([](double length) {
    double haste = MainController::IsBattle ? battleHaste : menuHaste;
    JourneyBed::frame(length * haste);
  });
  Robot robot(journey);
  journey.step("do allow difference clan.clan_tokens");  // members of the clan earn some at any moment
  journey.step("do allow difference energy: ");  // a point may come back at any moment, see EXPECT_NEAR below
  const auto& player = bed.server.player;
  int64_t requests = 0;

  for (int today = 1; today <= days; ++today) {
    for (double start : sittings) {
      SCOPED_TRACE(fmt::format("day {}, {} hours after the first sitting", today, start / hour));

      // The player is away until the next sitting. Tests begin at handWallStart, which is a Thursday at 13:00.
      double sittingStart = handWallStart + (today - 1) * day + start;
      double pause = sittingStart - gameClock.wall();
      if (pause > 0) journey.step(fmt::format("do leave {}", pause));

      ASSERT_NO_THROW(robot.sit());
      requests += std::ranges::count_if(bed.server.received(),
                                        [](const auto& request) { return Endpoint::find(request.path); });

      // Following the red dots changes the player's state. So the state is saved here, and restored before the
      // robot plays on.
      auto stateAfterSitting = writeSave(player);
      RedDots dots(journey);
      dots.expectNewsLit(bed.server);
      ASSERT_NO_THROW(dots.tapAll());
      ASSERT_NO_THROW(dots.expectOnlyFightsLeft());

      bed.expectFreeScreen();
      bed.expectServersState();
      EXPECT_EQ(standing(*MainServerData::Own()), standing(player.main));
      bed.server.change([] {});  // adds the energy that has come back until now
      EXPECT_NEAR(MainServerData::Own()->GetResource(ResourceType::energy), player.main.energy->count, 1.1);

      bed.server.change([&] { bed.server.player = readSave(stateAfterSitting); });
      bed.server.forgetReceived();
    }
    report(today, robot, player, requests);

    auto goal = levelOfDay.find(today);
    if (goal == levelOfDay.end()) continue;
    int level = goal->second;
    EXPECT_NEAR(player.main.profile->level, level, level * levelSpread + extraLevels) << "on day " << today;
  }

  // The robot must have found every feature that its level opens, at the right level.
  auto expected = openingLevels;
  std::erase_if(expected, [&](const auto& feature) { return feature.second > player.main.profile->level; });
  EXPECT_EQ(robot.opened, expected);
}
