#include <gtest/gtest.h>

#include "game/config/assets/game_setting.h"
#include "tests/battle/fighter_bed.h"

namespace {
constexpr float heroX = -7;  // where the hero stands when the battle begins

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

  constexpr float margin = 2;  // on each side of the fighters
  float plain = heightWith(-3, 9), half = hero->Character()->BodyHalfSize().x;
  EXPECT_NEAR(Screen::current().view().min.x, -3 - half - margin, 0.01);
  EXPECT_NEAR(Screen::current().view().max.x, 9 + half + margin, 0.01);

  // Beside a boss, both margins are wider. The height of the view grows with its width.
  constexpr float heightPerWidth = 16 / 9.f;  // of the screen
  camera.SetBoss(true);
  float moreWidth = 2 * margin * (settings.bossZoomRatio - 1);
  EXPECT_NEAR(heightWith(-3, 9) - plain, moreWidth * heightPerWidth, 0.01);

  camera.InitBattle(hero, rival, location, BattleType::hunt);
  EXPECT_NEAR(heightWith(-1, 1), settings.heighMinHunt, 0.01);
}

// Some battles have up to two bars between the fighters' feet and the board, for example the bar of an anomaly.
TEST_F(RingCamera, LiftsTheFeetAboveTheBarsBelowThem) {
  // How much higher the feet stand with one bar or two, as a share of the view's height.
  constexpr float riseForOneBar = 0.008f, riseForTwoBars = 0.034f;

  auto shareBelowFeet = [&] {
    float height = heightWith(-3, 9);
    return -Screen::current().view().min.y / height;
  };
  camera.InitBattle(hero, rival, location, BattleType::campaign);
  float plain = shareBelowFeet();
  camera.LeaveRoomForBars(1);
  EXPECT_NEAR(shareBelowFeet() - plain, riseForOneBar, 0.001);
  camera.LeaveRoomForBars(2);
  EXPECT_NEAR(shareBelowFeet() - plain, riseForTwoBars, 0.001);
}

TEST_F(RingCamera, ShiftsTheSceneryWhenItTurnsToTheHeroAndLetsGoInTheMenu) {
  location->child("Foreground")->destroy();  // some locations have no foreground
  camera.InitBattle(hero, rival, location, BattleType::campaign);
  camera.SetFocusToPlayer();

  constexpr float nearShare = 0.35f;  // how far the near layer moves if the camera moves by 1
  EXPECT_FLOAT_EQ(Screen::current().camera.position().x, heroX);
  EXPECT_FLOAT_EQ(location->child("BackgroundFar")->position().x, heroX);
  EXPECT_FLOAT_EQ(location->child("BackgroundNear")->position().x, heroX * nearShare);
  EXPECT_FLOAT_EQ(location->child("Midground")->position().x, 0);

  // In the menu, the camera shows 1080 x 1920 pixels around the middle of the world. 64 pixels are one unit.
  BattleCamera::InitMenu();
  frames.pass(1);
  EXPECT_EQ(Screen::current().view(), (Box{{-540 / 64.f, -15}, {540 / 64.f, 15}}));
}
}  // namespace
