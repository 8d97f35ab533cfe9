// Tests the tower: its numbers, its download, unusual states of its screens, and the server's rules.
//
// The names of the tests use two words from the screen: a lens is an amp, and the stairs are the tower path.
#include "game/config/app_settings.h"
#include "game/core/analytics/event_controller.h"

#include "game/map/tower/tower_controller.h"
#include "game/map/tower/tower_master_rows.h"
#include "game/map/tower/tower_popup.h"
#include "game/map/tower/tower_requests.h"
#include "game/map/tower/tower_rules.h"
#include "game/pvp/tops/top_answers.h"
#include "tests/running_game.h"
#include "tests/server/server_bed.h"

namespace {
struct TowerScreens : RunningGame {
  ~TowerScreens() override { EventController::TopAction.clear(); }

  void Enter() { Play("tap mapTab|tap towerDoor|wait TowerBattlePage|gone screenPanel"); }
  // Opens the popup with the boxes, as the game does after the player has won a floor of the tower.
  void OpenBoxes(const Text& battle) {
    auto answer = readAnswer<BattleStepPack>(battle);
    answer->Init();
    run(TowerController::Instance().OpenChestPopupFromBattle(answer));
    Play("wait TowerChestPopup");
  }
  void OpenBox(const Text& prize) {
    server.order("prize " + prize);
    Play("tap _openButton|wait AwardScreen|pass 2.2|tap AwardScreen");
  }
  // Returns how many objects of this name the top popup shows.
  static int CountVisible(const Text& name) {
    auto count = [&](this auto self, SceneObject& object) -> int {
      int found = object.name == name;
      for (const auto& child : object.children())
        if (child->isActiveSelf()) found += self(*child);
      return found;
    };
    return count(PopupManager::GetLastPopup()->object());
  }
};

// Each day of the week has a tower of its own: t1 on Monday, t2 on Tuesday and so on. The tests begin on a
// Thursday.
struct TowerServerRules : testing::Test, ServerBed {};
}  // namespace

TEST(TowerNumbers, AreRightEvenIfSettingsAreZeroOrMissing) {
  GlobalSettingData global;
  global.tower_special_level = 5;
  global.tower_resources_limit = 10;
  global.tower_resources_special_limit = 20;
  global.tower_perk_upgrade_vals = {2};
  TowerRules rules(global);

  // Every fifth level of a lens is special. With 0, none is.
  EXPECT_EQ(std::tuple(rules.Level(4).stones, rules.Level(5).stones, rules.Level(6).stones), std::tuple(10, 20, 10));
  global.tower_special_level = 0;
  EXPECT_FALSE(rules.Level(5).isSpecial);

  // The settings have a value only for level 0 of a perk, and no stairs.
  EXPECT_EQ(rules.PerkPercent(1), 0);
  EXPECT_FALSE(rules.IsPathFinished(TowerData()));

  // Damage is rounded to whole numbers.
  EXPECT_EQ(ShareOfDamage(1.5f / 100, 1000), 15u);
  EXPECT_EQ(ShareOfDamage(0.125f, 100), 13u);
}

// The box contains rubies, and twice stones for a lens ("ice_stone" and "amp_resource"). If the stones have raised
// the lens, the answer contains its new level, which is at least 1.
TEST_F(TowerScreens, OnlyTheFirstStonesOfABoxAreMarkedForRaisingTheLens) {
  for (auto [level, isFinished] : {std::pair{"-1", false}, {"0", false}, {"3", true}}) {
    auto answer = readAnswer<TowerBoxOpenPack>(Text(R"({"tower_amp_lvl": )") + level + R"(, "prize_ret": [
        {"type": "ruby", "value": "1"}, {"type": "ice_stone", "value": "2"}, {"type": "amp_resource", "value": "2"}]})");
    TowerBoxOpenSendServerData().PostReceive(*answer);
    EXPECT_EQ(answer->prize_ret[1]->IsCompleteProgress, isFinished) << level;
    EXPECT_FALSE(answer->prize_ret[0]->IsCompleteProgress || answer->prize_ret[2]->IsCompleteProgress);
  }
}

TEST_F(TowerScreens, ALowPlayerGetsAHintAndNothingIsAskedOrDownloaded) {
  StartOnHeroPage("level 19");
  Play("tap mapTab|tap _mapObjectLock|see 20|gone towerDoor");
  EXPECT_TRUE(server.received("/tower").empty());
  EXPECT_TRUE(server.received("/download/Prefabs/Tower.bundle").empty());
}

// Two callers wait for the same download, and one of them gives up. The other one must still get the content.
TEST_F(TowerScreens, AFailedDownloadIsRepeatedAndOneCallerCannotCancelItForAnother) {
  const Text file = "/download/Prefabs/Tower.bundle";
  server.script(file, {.status = 404}, 2);  // the client tries twice when the game starts, and then gives up
  StartOnHeroPage("level 20");
  Cancellation left;
  auto first = TowerController::Instance().GetResourceTask(left);
  auto second = TowerController::Instance().GetResourceTask();
  ASSERT_FALSE(second.isDone());
  left.cancel();
  EXPECT_THROW(first.await_resume(), Cancelled);
  Play("pass 1");
  EXPECT_TRUE(second.await_resume());
  EXPECT_TRUE(PopupManager::Open<TowerPopup>());
  EXPECT_EQ(server.received(file).size(), 3u);
}

TEST_F(TowerScreens, WithoutAnAnswerNothingOpensAndNothingIsInTheWay) {
  StartOnHeroPage("level 20");
  server.script("/tower", ScriptedAnswer::error("server_error"));
  Play("tap mapTab|tap towerDoor|pass 2|gone screenPanel");
  EXPECT_FALSE(PopupManager::Get<TowerPopup>());
  Enter();
}

TEST_F(TowerScreens, WithoutKeysTheBattleLeadsToTheShopAndThatToKeys) {
  StartOnHeroPage("level 20|set main.tower_data.tower_keys 0|give ruby:20");
  Enter();
  Play("tap TowerBattlePage/_battleButton|tap BuyTowerKeySlot/_buyButton|wait ScreenTowerKeyPopup|tap AwardScreen");
  Play("wait ScreenTowerKeyPopup|pass 2|tap AwardScreen|gone AwardScreen");  // the early tap was ignored
  EXPECT_EQ(Mine().tower_data->tower_keys, 3u);
  EXPECT_TRUE(server.received("/battle/play/").empty());
}

TEST_F(TowerScreens, BoxesCostSomethingOnceTheFreeOnesAreUsed) {
  StartOnHeroPage("level 20|give box_free_open:2");
  OpenBoxes(R"({"tower_box_loot": "gadget_tokens:15;equipment_tokens:15"})");
  EXPECT_FALSE(PopupManager::GetLastPopup()->useCloseButton);
  OpenBox("gadget_tokens:15");
  EXPECT_EQ(std::pair(CountVisible("_openButton"), CountVisible("_completeSwitch")), std::pair(5, 1));

  // The popup lists what the boxes can contain, and marks what the player has won (_completeSwitch). The second
  // prize isn't marked, because its amount differs from the list.
  OpenBox("equipment_tokens:7");
  constexpr int forVideo = 1, forRubies = 3;  // the four boxes that are left
  EXPECT_EQ(std::tuple(CountVisible("_adsButton"), CountVisible("_buyButton"), CountVisible("_completeSwitch")),
            std::tuple(forVideo, forRubies, 1));
}

TEST_F(TowerScreens, NobodyIsLockedInWithTheBoxes) {
  StartOnHeroPage("level 20|set main.tower_data.box_ads_day_cnt 1");
  OpenBoxes("{}");
  EXPECT_EQ(std::pair(CountVisible("_adsButton"), CountVisible("_buyButton")), std::pair(0, 6));
  Play("tap closeButton");
  OpenBoxes(R"({"tower_box_free_open_add": 1})");  // the server knows nothing of these boxes
  Play("tap _openButton|pass 1");
  EXPECT_EQ(CountVisible("_openButton"), 6);
  Play("tap closeButton|gone TowerChestPopup");
}

TEST_F(TowerScreens, EmptiedStairsBeginAgainWhenTheirTimeIsUpAndSaySoOnce) {
  StartOnHeroPage("level 20|count floor 90");
  server.ask("/tower/collect_path_all");
  server.order("until stairs -8");

  // The client saves this when the player takes the last reward. It announces new stairs only if it has saved that.
  TowerController::SetTowerCompletePath(true);
  Enter();
  Play(
      "tap masterTab|see new stairs in|wait ScreenTowerNewPathPopup 10|pass 2.2|tap AwardScreen|gone _footerSwitch|tap "
      "closeButton");
  Enter();
  Play("pass 1|gone AwardScreen");
  EXPECT_EQ(Mine().tower_data->path_level, 0);
}

TEST_F(TowerScreens, StairsWithoutStepsHaveNoFooterAndNoRedDot) {
  StartOnHeroPage("level 20");
  Scoped none(AppSettings::Global()->tower_path_list, {});
  Enter();
  Play("tap masterTab|pass 2|gone _footerSwitch|gone masterTab/IndicatorComponent");
}

TEST_F(TowerScreens, TheStairsOpenAtTheFirstRewardThatWaits) {
  StartOnHeroPage(
      "level 20|count floor 36|set main.tower_data.path_master 0|set main.tower_data.path_collected_adept "
      "1,2,3,4,5,6,7,8");
  Enter();
  Play("tap masterTab");
  auto rows = PopupManager::GetLastPopup()->object().first<TowerMasterRewardRow>()->object().parent();

  // The ninth reward waits. The page begins with the step before it, below seven hidden ones.
  EXPECT_NEAR(rows->position().y, 7 * rows->children()[0]->size().y, 1);
}

// The player looks at the board of the week, at those of two lenses, and at the board of the week again.
TEST_F(TowerScreens, EachLensHasABoardOfItsOwnAndTheBoardOfTheWeekIsCached) {
  StartOnHeroPage("level 20");
  Text opened;
  EventController::TopAction.set([&](const TopStatData& top) { opened += top.lb_type + " "; });
  Enter();
  Play(
      "tap topsTab|pass 1|tap _subMenu/_buttons#2|pass 1|tap _dropdown/_button|tap _list/SelectItem#3|pass 1|tap "
      "_subMenu/_buttons#1|pass "
      "1");
  Text asked;
  for (const auto& request : server.received("/tops/tower")) asked += request.body + " ";
  EXPECT_EQ(asked, "key=lvl_week&tower_id=0 key=lvl_all&tower_id=1 key=lvl_all&tower_id=3 ");
  server.script(
      "/clans/tops",
      {.body = R"({"current_top": "tower_stones_week", "list": [{"id": "501", "name": "Gulls", "value": 4}]})"});
  Play("tap _topMenu/_buttons#3|see Gulls|gone _pinnedSwitch");  // the player has no clan
  EXPECT_EQ(opened, "tower_lvl_week tower_lvl_all tower_lvl_all tower_lvl_week tower_clan_stones_week ");
}

TEST_F(TowerServerRules, NothingIsGivenTwiceOrTooEarly) {
  // The player takes the free keys and the first prize of the stairs, and opens a box by watching a video.
  orders("level 20|count floor 3");
  ask<TowerBuyKeyPack>("/tower/buy_keys", {{"currency", "free"}});
  ask<TowerCollectPathPack>("/tower/collect_path", {{"master", "0"}, {"level", "1"}});
  ask<TowerBoxOpenPack>("/tower/box_open", {{"method", "ads"}});

  const std::pair<Text, Form> refused[] = {{"/tower/buy_keys", {{"currency", "free"}}},
                                           {"/tower/collect_path", {{"master", "0"}, {"level", "1"}}},
                                           {"/tower/collect_path", {{"master", "0"}, {"level", "2"}}},
                                           {"/tower/collect_path", {{"master", "1"}, {"level", "1"}}},
                                           {"/tower/collect_path_all", {}},
                                           {"/tower/box_open", {{"method", "ads"}}},
                                           {"/tower/box_open", {{"method", "free"}}},
                                           {"/tower/set_sunday", {{"tower_id", "7"}}}};
  for (const auto& [path, form] : refused) EXPECT_TRUE(server.ask(path, form).starts_with(R"({"error")")) << path;
  EXPECT_FALSE(ask<TowerResetPathPack>("/tower/reset_path")->done);
  EXPECT_FALSE(ask<TowerSetSundayPack>("/tower/set_sunday", {{"tower_id", "2"}})->done);
}

TEST_F(TowerServerRules, ALensTellsOfItsLevelOnlyWhenItRises) {
  orders("level 20|give box_free_open:2|prize amp_resource:9");
  auto first = ask<TowerBoxOpenPack>("/tower/box_open", {{"method", "free"}});
  EXPECT_EQ(std::tuple(first->tower_amp_progress, first->tower_amp_lvl, first->tower_amp_val), std::tuple(9, -1, -1.f));
  orders("prize amp_resource:2");
  auto second = ask<TowerBoxOpenPack>("/tower/box_open", {{"method", "free"}});
  EXPECT_EQ(std::tuple(second->tower_amp_progress, second->tower_amp_lvl, second->tower_amp_val),
            std::tuple(1, 1, 1.f));
}

// The client has loaded the state on Thursday, and opens a box on Friday. The stones in the box must count for the
// tower that the client still shows.
TEST_F(TowerServerRules, ABoxFromBeforeMidnightPolishesTheLensThatItNames) {
  orders("level 20");
  ask<MainPack>("/main");
  orders("until day|give box_free_open:1|prize amp_resource:9");
  EXPECT_EQ(ask<TowerBoxOpenPack>("/tower/box_open", {{"method", "free"}})->tower_amp_progress, 9);
  auto told = ask<TowerPack>("/tower")->tower_data;
  constexpr int friday = 5;
  EXPECT_EQ(std::tuple(told->tower_weekday, told->tower_amps.t4->progress, told->tower_amps.t5->progress),
            std::tuple(friday, 9, 0));
}

TEST_F(TowerServerRules, TheBoardOfALensRanksThePlayerByItsFloors) {
  orders("level 20|set main.tower_data.tower_levels.t2 80");
  EXPECT_EQ(ask<TopPack>("/tops/tower", {{"key", "lvl_all"}, {"tower_id", "2"}})->list[0]->id, profile().id);
  EXPECT_FALSE(ask<TopPack>("/tops/tower", {{"key", "lvl_all"}, {"tower_id", "3"}})->GetById(profile().id));
  begin("/battle/play/", {{"type", "tower"}});
  orders("win");
  playOut();
  EXPECT_EQ(ask<TopPack>("/tops/tower", {{"key", "lvl_all"}, {"tower_id", "4"}})->my_value, 1u);
}
