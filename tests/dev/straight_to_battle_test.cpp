// Tests the developers' scene that starts a battle without the main menu.
#include "tests/battle/battle_bed.h"

struct StraightToBattle : BattleBed {};

TEST_F(StraightToBattle, ShowsTheDownloadAndThenOpensTheBattle) {
  Order("level 5");  // for the server: the player has level 5
  server.script("/main", {.delay = 1});
  Template("Prefabs/Dev/LoaderTest").instantiate(Screen::current().canvas());
  Do("wait DownloadPopup|wait BattleMatchPopup 20|gone DownloadPopup");
  EXPECT_TRUE(Within(longestWaitForMove, IsMyMove));
}
