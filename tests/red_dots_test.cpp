// Follows every red dot, for two typical players and after two journeys. With KESTROW_DOTS=all, follows the dots
// after every journey instead.
#include <gtest/gtest.h>

#include "engine/draw/screen.h"
#include "engine/scene/scene.h"
#include "game/core/string_extensions.h"
#include "tests/journeys.h"
#include "tests/red_dots.h"

namespace {
// Returns what the tests begin with: a journey, or orders for the server with "|" between them. The order
// "seasoned" makes a player who has played for some weeks.
List<Text> chosenStarts() {
  if (environment("KESTROW_DOTS") == "all") return journeys();
  return {"tests/journeys/clans_quests.txt", "tests/journeys/hero_awards.txt", "seasoned",
          "level 12|count win 20|count opponent 500|give gadget:rare;equipment:rare;skin:diver;gloves:8"};
}

// Returns "clans_quests" for the journey clans_quests.txt, and "level_12" for orders that begin with "level 12|".
Text nameOfStart(const testing::TestParamInfo<Text>& info) {
  Text journeyOrFirstOrder = info.param.substr(0, info.param.find('|'));
  return testName(journeyOrFirstOrder);
}

class Dots : public testing::TestWithParam<Text> {};
}  // namespace

TEST_P(Dots, LeadSomewhereAndGoOut) {
  JourneyBed bed;
  Screen::current().resize(Screen::design);
  Journey player(JourneyBed::frame);

  bool isJourney = GetParam().ends_with(".txt");
  if (isJourney) {
    JourneyBed::openGame();
    auto problem = player.play(GetParam());
    if (problem) FAIL() << *problem;

    // Some journeys end where no way leads back to the menu.
    try {
      player.step("do home");
    } catch (const std::exception& closed) {
      GTEST_SKIP() << closed.what();
    }
  } else {
    for (const auto& order : StringExtensions::ToStrings(GetParam(), '|')) bed.server.order(order);
    JourneyBed::openGame();
    player.step("wait MainHomePage 30");
    player.step("do home");  // the dots can be tapped only when nothing covers the home page any more
  }

  auto tab = Journey::findAll(Scene::current().root(), "homeTab");
  bool isInMenu = !tab.empty() && player.tryTap(*tab[0]);
  if (!isInMenu) GTEST_SKIP() << "it ends elsewhere";

  RedDots dots(player);
  dots.expectNewsLit(bed.server);
  dots.tapAll();
  dots.expectOnlyFightsLeft();
  bed.expectServersState();
}

INSTANTIATE_TEST_SUITE_P(All, Dots, testing::ValuesIn(chosenStarts()), nameOfStart);
