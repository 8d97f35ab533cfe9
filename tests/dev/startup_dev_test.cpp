// Tests the tools for developers, which players never see, and B64X.
#include <gtest/gtest.h>

#include "engine/device/device.h"
#include "engine/draw/image.h"
#include "engine/draw/label.h"
#include "engine/template/template.h"
#include "engine/ui/toggle.h"
#include "game/core/const.h"
#include "game/dev/b64x.h"
#include "game/dev/engine_logger.h"
#include "game/dev/game_speed_dev.h"
#include "tests/frames.h"

namespace {
// Turns the developer mode on for each test. Reset() afterwards keeps it from leaking into other
// tests.
struct DevTools : testing::Test {
  DevTools() { Const::is_dev = true; }
  ~DevTools() override { Const::Reset(); }
  Ref<SceneObject> Open() { return Template("Prefabs/Dev/DevTools").instantiate(Scene::current().root()); }

  Frames frames;
};
}  // namespace

TEST_F(DevTools, PlayersDontSeeThem) {
  // Overrides the fixture, and must come before Open() so that the tools start in the players'
  // mode.
  Const::is_dev = false;
  auto tools = Open();
  frames.run(2);
  for (const auto& tool : tools->children()) EXPECT_FALSE(tool->isActive()) << tool->name;
}

TEST_F(DevTools, SpeedDoublesAndHalves) {
  auto tools = Open();
  // Calls the button's handlers directly, without a press on the screen.
  auto press = [&](const char* name) { tools->find(name)->get<Button>()->onClick(); };
  press("_upButton");
  press("_upButton");
  // The speed goes from 1 to 2 to 4, and one step down brings it back to 2.
  EXPECT_EQ(gameClock.scale, 4);
  press("_downButton");
  EXPECT_EQ(gameClock.scale, 2);
}

TEST_F(DevTools, TheLogGetsOneLineInEachFixedStepAndATapCopiesALine) {
  auto tools = Open();
  frames.pass(0.2);
  auto box = tools->find("_container");
  // Removes what was logged while the tools opened, so that only the three messages below are
  // counted.
  box->destroyChildren();
  logInfo("calm");
  logWarning("wind");
  logError("storm");
  // One frame as long as one fixed step shows one of the three waiting messages. The others follow
  // in the next steps, in the order of logging.
  frames.run(1, fixedStepSeconds);
  EXPECT_EQ(box->children().size(), 1u);
  frames.pass(0.2);
  List<std::pair<Text, Text>> lines;
  for (const auto& line : box->children())
    lines.emplace_back(line->get<Label>()->text(), printValue(line->get<Label>()->color()));
  EXPECT_EQ(lines, (List<std::pair<Text, Text>>{{"calm", "#FFFFFFFF"}, {"wind", "#FFEB04FF"}, {"storm", "#FF0000FF"}}));
  // Index 1 is the second line, so the clipboard must get "wind" and not the newest message.
  box->children()[1]->first<PressArea>(true)->onPress();
  EXPECT_EQ(Device::current().clipboard, "wind");
}

TEST_F(DevTools, AColouredToggleFollowsItsState) {
  auto toggle = Template("Prefabs/Dev/ColouredToggle").instantiate(Scene::current().root())->first<Toggle>();
  auto lamp = toggle->object().find("_background")->get<Image>();
  EXPECT_EQ(printValue(lamp->color()), "#AEBFC0FF");
  // The lamp must change from grey to green without a tap, just because the state is set.
  toggle->setOn(true);
  EXPECT_EQ(printValue(lamp->color()), "#4BC65AFF");
}

TEST(B64X, ReadsBackWhatItWrote) {
  // Base64 turns 3 bytes into 4 characters, so lengths from 0 to 3 cover each kind of padding. The
  // last text has bytes above 127 and is longer than the key.
  for (const char* text : {"", "a", "ab", "abc", "Kestrow \xC3\xA4"}) {
    EXPECT_EQ(B64X::Decode(B64X::Encode(text)), text);
    EXPECT_EQ(B64X::Decrypt(B64X::Encrypt(text, "key"), "key"), text);
  }
  EXPECT_EQ(B64X::Encrypt("abc", "abc"), "AAAA");  // a text XOR itself gives zeros, which are "AAAA" in Base64
  EXPECT_EQ(B64X::DecodeInt(B64X::Encode(-42)), -42);
  EXPECT_EQ(B64X::DecodeInt(""), 0);
  EXPECT_EQ(B64X::Sha1String("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
}
