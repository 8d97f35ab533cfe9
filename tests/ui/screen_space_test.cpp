// Tests which objects count as visible on the screen, how panels avoid notches, and with how many pixels the game
// is drawn.
#include <gtest/gtest.h>

#include "engine/draw/screen.h"
#include "engine/draw/sprite_view.h"
#include "engine/template/template.h"
#include "game/core/misc.h"
#include "game/dev/sim_device.h"
#include "game/ui/widgets/safe_area_game.h"
#include "game/ui/widgets/screen_space.h"
#include "tests/frames.h"

namespace {
class ScreenPlaces : public testing::Test {
 protected:
  ScreenPlaces() { screen.resize({1080, 1920}); }
  ~ScreenPlaces() override {
    screen.setSafeMargins(0, 0, 0, 0);
    screen.camera.setPosition({});
  }

  // Moves the object to this many pixels above the lower edge of the screen.
  void PutAt(const Ref<SceneObject>& object, float y) { object->setPosition({0, y - 960}); }

  Frames frames;
  Screen& screen = Screen::current();
};
}  // namespace

TEST_F(ScreenPlaces, ARowTellsWhenItScrollsOnAndOff) {
  auto row = screen.canvas().addChild();
  auto check = row->add<CheckInScreenSpace>();
  List<bool> told;
  check->IsScreenAction.add([&](bool isOn) { told.push_back(isOn); });
  auto at = [&](float y) {
    PutAt(row, y);
    frames.run(2);
    return check->IsScreen;
  };
  EXPECT_FALSE(at(500));  // before Init()
  check->Init();
  EXPECT_TRUE(at(501));

  // A row counts as visible when it is still 200 pixels below the screen, so that its content is loaded in time.
  constexpr float lowerLimit = -200;
  EXPECT_TRUE(at(lowerLimit + 50));
  EXPECT_FALSE(at(lowerLimit - 50));

  EXPECT_TRUE(at(1919));
  EXPECT_FALSE(at(1921));
  check->SetDownOffset(100);
  EXPECT_FALSE(at(90));
  EXPECT_EQ(told, (List<bool>{true, false, true, false}));
}

TEST_F(ScreenPlaces, AnElementAndASpriteKnowWhetherTheyAreOnTheScreen) {
  auto element = screen.canvas().addChild();
  element->setSize({100, 100});
  auto place = element->add<ScreenSpace>();
  for (auto [x, isOn] : std::map<float, bool>{{0, true}, {-590, true}, {-591, false}, {590, true}, {591, false}}) {
    element->setPosition({x, 0});
    frames.run(1);
    EXPECT_EQ(place->IsScreen(), isOn) << x;
  }

  auto sprite = Scene::current().root().addChild();
  sprite->add<SpriteView>();
  auto seen = sprite->add<ScreenSpace>();
  sprite->setPosition({5, 5});
  frames.run(1);
  EXPECT_TRUE(seen->IsScreen());
  screen.camera.setPosition({100, 0});
  frames.run(1);
  EXPECT_FALSE(seen->IsScreen());
}

TEST_F(ScreenPlaces, LargeScreensAreDrawnWithFewerPixels) {
  // On a desktop, a window keeps all its pixels.
  screen.resize({1440, 3200});
  Misc::SetScreenResolution();
  EXPECT_EQ(screen.pixels(), (Vec2{1440, 3200}));

  // On phones, large screens are drawn with fewer pixels.
  screen.isFull = true;
  for (auto [device, picture] : {std::pair(Vec2{1440, 3200}, Vec2{720, 1600}),
                                 {{1080, 2400}, {720, 1600}},
                                 {{1080, 2340}, {720, 1560}},
                                 {{1080, 2281}, {720, 1521}},
                                 {{1440, 2960}, {720, 1480}},
                                 {{720, 1280}, {720, 1280}}}) {
    screen.resize(device);
    Misc::SetScreenResolution();
    EXPECT_EQ(screen.pixels(), picture) << device.x << " x " << device.y;
    EXPECT_EQ(screen.size().x, 1080);
  }
  screen.isFull = false;
  screen.setSharpness(1);
}

TEST_F(ScreenPlaces, PanelsKeepClearOfNotches) {
  auto panel = screen.canvas().addChild();
  auto area = panel->add<SafeAreaGame>();

  // The width of the notches in pixels, and the expected corners of the panel as shares of the screen.
  struct Case {
    float left, top, right, bottom;
    Vec2 min, max;
  } cases[] = {{0, 96, 0, 0, {0, 0}, {1, 0.95f}},
               {0, 0, 0, 28.8f, {0, 0.015f}, {1, 1}},
               // A lower margin of more than 2 % is reduced to 0.6 %. This one is 3 %.
               {108, 0, 54, 57.6f, {0.1f, 0.006f}, {0.95f, 1}}};
  for (const auto& [left, top, right, bottom, min, max] : cases) {
    screen.setSafeMargins(left, top, right, bottom);
    area->Refresh();
    const auto& placement = panel->placement();
    EXPECT_LT((placement.anchorMin - min).length(), 1e-5f) << placement.anchorMin.x << " " << placement.anchorMin.y;
    EXPECT_LT((placement.anchorMax - max).length(), 1e-5f) << placement.anchorMax.x << " " << placement.anchorMax.y;
  }

  // With FollowsScreen, the panel also adapts itself when the phone is turned.
  addTemplate("page", "<SafeAreaGame FollowsScreen='true' anchor='stretch'/>");
  auto page = Template("page").instantiate(screen.canvas());
  SimulateSafeArea(SimDevice::iPhoneX);
  EXPECT_NEAR(page->placement().anchorMax.y, 0.94581f, 1e-5f);
  screen.resize({1920, 1080});
  EXPECT_NEAR(page->placement().anchorMin.x, 0.05419f, 1e-5f);
  SimulateSafeArea(SimDevice::None);
}
