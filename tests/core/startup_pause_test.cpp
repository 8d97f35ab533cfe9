// Tests that the game pauses while the player is away, and starts again after a long absence.
#include <gtest/gtest.h>

#include "engine/app/app.h"
#include "engine/template/template.h"
#include "engine/ui/button.h"
#include "game/core/application_pause.h"
#include "tests/frames.h"

namespace {
// Counts the reloads. It is outside the fixture because the lambda below captures nothing.
int reloads = 0;

struct Pause : testing::Test {
  Pause() {
    reloads = 0;
    ApplicationPause::Instance().Initialization();
    ApplicationPause::ReloadAction.add(&ApplicationPause::Instance(), [] {
      ++reloads;
      ApplicationPause::Instance().Initialization();
    });
  }
  ~Pause() override { SingletonComponents::DestroyAll(); }

  // A member is created before the constructor's body runs and destroyed after the destructor's
  // body, so Frames outlives the singletons.
  Frames frames;
};
}  // namespace

TEST_F(Pause, OnlyALongAbsenceReloads) {
  constexpr double usualSpeed = 1, otherSpeed = 4;
  struct Case {
    double seconds;
    int reloads;
  };
  // An absence of exactly 500 seconds is still short. 0.125 has an exact binary form, so no
  // rounding blurs this limit.
  for (auto [seconds, expected] : {Case{3, 0}, {500, 0}, {500.125, 1}}) {
    reloads = 0;
    gameClock.scale = otherSpeed;
    // Leaving sends two signals, and so does coming back. Together they must count as one absence,
    // with one reload at most.
    app::paused(true);
    app::focused(false);
    EXPECT_EQ(gameClock.scale, 0);
    gameClock.advance(seconds);
    app::focused(true);
    app::paused(false);
    EXPECT_EQ(gameClock.scale, usualSpeed) << "a pause always ends with the usual speed";
    EXPECT_EQ(reloads, expected) << seconds;
  }
}

TEST_F(Pause, AnAdvertisementOnlyStopsTime) {
  ApplicationPause::Pause(true);
  // This is longer than the 500 seconds above, but Pause() doesn't count as an absence.
  gameClock.advance(1000);
  EXPECT_EQ(gameClock.game, 0);
  ApplicationPause::Pause(false);
  EXPECT_EQ(gameClock.scale, 1);
  EXPECT_EQ(reloads, 0);
}

TEST_F(Pause, AButtonThatIsHeldWhenTheGameLosesTheFocusIsNotClicked) {
  addTemplate("held", "<Button size='200 100'/>");
  auto button = TemplateOf<Button>("held").instantiate(Screen::current().canvas());
  int clicks = 0;
  button->onClick.add([&] { ++clicks; });
  // The second round keeps the focus and must click. Without it, a button that never works would
  // pass.
  for (bool losesFocus : {true, false}) {
    input.press(Screen::design / 2);
    if (losesFocus) app::focused(false), app::focused(true);
    input.release(Screen::design / 2);
    frames.pass(0.4);
  }
  EXPECT_EQ(clicks, 1);
}
