#include <gtest/gtest.h>

#include "game/config/assets/game_setting.h"
#include "tests/battle/fighter_bed.h"

namespace {
struct RingCamera : testing::Test, FighterBed {
  BattleCamera& camera = BattleCamera::Instance();
  const CameraSettings& settings = GameSetting::Camera();

  float heightWith(float heroX, float rivalX) {
    hero->object().setPosition({heroX, 0});
    rival->object().setPosition({rivalX, 0});
    frames.pass(8);
    return Screen::current().view().size().y;
  }
};

TEST_F(RingCamera, KeepsBothInViewBetweenItsLimits) {
  camera.InitBattle(hero, rival, location, BattleType::campaign);
  EXPECT_NEAR(heightWith(-30, 30), settings.heighMax, 0.01);
  EXPECT_NEAR(heightWith(-1, 1), settings.heighMin, 1);
  float plain = heightWith(-3, 9), half = hero->Character()->BodyHalfSize().x;
  EXPECT_NEAR(Screen::current().view().min.x, -3 - half - 2, 0.01);
  EXPECT_NEAR(Screen::current().view().max.x, 9 + half + 2, 0.01);
  camera.SetBoss(true);
  EXPECT_NEAR(heightWith(-3, 9) - plain, 4 * (settings.bossZoomRatio - 1) * 16 / 9, 0.01);
  camera.InitBattle(hero, rival, location, BattleType::hunt);
  EXPECT_NEAR(heightWith(-1, 1), settings.heighMinHunt, 0.01);
}

TEST_F(RingCamera, LiftsTheFeetAboveBars) {
  auto shareBelowFeet = [&] {
    float height = heightWith(-3, 9);
    return -Screen::current().view().min.y / height;
  };
  camera.InitBattle(hero, rival, location, BattleType::campaign);
  float plain = shareBelowFeet();
  camera.LeaveRoomForBars(1);
  EXPECT_NEAR(shareBelowFeet() - plain, 0.008f, 0.001);
  camera.LeaveRoomForBars(2);
  EXPECT_NEAR(shareBelowFeet() - plain, 0.034f, 0.001);
}

TEST_F(RingCamera, ShiftsTheSceneryWhenItTurnsToTheHeroAndLetsGoInTheMenu) {
  location->child("Foreground")->destroy();
  camera.InitBattle(hero, rival, location, BattleType::campaign);
  camera.SetFocusToPlayer();
  EXPECT_FLOAT_EQ(Screen::current().camera.position().x, -7);
  EXPECT_FLOAT_EQ(location->child("BackgroundFar")->position().x, -7);
  EXPECT_FLOAT_EQ(location->child("BackgroundNear")->position().x, -7 * 0.35f);
  EXPECT_FLOAT_EQ(location->child("Midground")->position().x, 0);
  BattleCamera::InitMenu();
  frames.pass(1);
  EXPECT_EQ(Screen::current().view(), (Box{{-540 / 64.f, -15}, {540 / 64.f, 15}}));
}
}  // namespace
