// Tests which object gets a touch, which one keeps it, and that a destroyed object gets no more calls.
#include <gtest/gtest.h>

#include "engine/draw/label.h"
#include "engine/draw/screen.h"
#include "engine/template/template.h"
#include "engine/ui/button.h"
#include "engine/ui/scroll_view.h"
#include "tests/frames.h"

namespace {
// Shared by all targets, so it also shows the order of calls between them. Tests read it with
// std::exchange(), which empties it for the next step.
Text heard;

// Writes each call into `heard`, as its `mark` and a sign. For a target with the mark "a", the calls are:
//
//   "a+"  pressed        "a!"  clicked      "a>"    a pressed finger has entered the target
//   "a-"  released       "ax"  cancelled    "a(>)"  a mouse without a pressed button has entered it
//   "a<"  left
class TestTarget : public Component, public PointerTarget {
 public:
  COMPONENT(TestTarget, Component);
  FIELD(mark, Text);
  // Runs inside pressed(), so a test can hide or destroy the target while the input is still
  // handling the press.
  std::function<void()> onPress;

  void say(const char* what) { heard += mark + what + " "; }
  void pressed(const Pointer&) override {
    say("+");
    if (onPress) onPress();
  }
  void released(const Pointer&) override { say("-"); }
  void clicked(const Pointer&) override { say("!"); }
  void cancelled(const Pointer&) override { say("x"); }
  void entered(const Pointer& pointer) override { say(pointer.isDown ? ">" : "(>)"); }
  void left(const Pointer&) override { say("<"); }
};
DESCRIBE_COMPONENT(TestTarget);

// In these tests, the screen has the size Screen::design. Places are in pixels, measured from the middle of the
// screen.
struct Touches : testing::Test {
  Frames frames;
  // Sets the size for each test, because one of them changes it and the screen is shared. At this
  // size, a pixel is one unit of the templates.
  Touches() {
    Screen::current().resize(Screen::design);
    heard.clear();
  }
  ~Touches() override {
    // The tests use the fingers 0 to 2. `input` outlives the test, so a press left behind would
    // reach into the next one.
    for (int finger = 0; finger < 3; ++finger) input.cancel(finger);
  }

  Ref<SceneObject> open(const Text& xml) {
    addTemplate("touch", xml);
    return Template("touch").instantiate(Screen::current().canvas());
  }
  // Pixels count downwards and places in templates upwards, so y is negated: at(0, 200) lies 200
  // above the middle.
  static Vec2 at(float x, float y) { return Screen::design / 2 + Vec2{x, -y}; }
  static Ref<TestTarget> target(const char* mark) {
    for (const auto& target : Scene::current().root().all<TestTarget>(true))
      if (target->mark == mark) return target;
    return {};
  }
};
}  // namespace

TEST_F(Touches, ReachWhatIsDrawnOnTop) {
  // At x = 20, "a" (-50 to 50) and "b" (0 to 100) overlap and the later one wins. At 90, "c" comes
  // later than "b" but has the sorting -1. "d" is 100 wide, but its clip ends at 20, so 30 misses
  // it.
  open(R"(
    <Object size="900 900">
      <TestTarget mark="a" size="100 100"/>
      <TestTarget mark="b" size="100 100" position="50 0"/>
      <TestTarget mark="c" size="100 100" position="100 0" sorting="-1"/>
      <Object size="40 40" position="0 200"><Clip/><TestTarget mark="d" size="100 100"/></Object>
      <Object position="0 -200"><SortingRoot/>
        <Object><TestTarget mark="e" size="100 100" sorting="2"/></Object>
        <Object><TestTarget mark="f" size="100 100" sorting="1"/></Object>
      </Object>
      <Object size="100 100" position="300 0"><TestTarget mark="g" size="100 100"/><Object margin="0"><Blocker/></Object></Object>
      <TestTarget mark="h" size="100 100" position="0 400" scale="0.5" rotation="45"/>
    </Object>)");
  // "h" is 50 wide after scaling and stands on its corner, which is about 35 from its middle. So
  // 30 straight up hits it, while (24, 24) from the middle is about 34 away across a side that is
  // only 25 away, and misses.
  struct Case {
    float x, y;
    const char* mark;
  } cases[] = {{-20, 0, "a"}, {20, 0, "b"},   {90, 0, "b"}, {120, 0, "c"}, {0, 200, "d"},
               {30, 200, ""}, {0, -200, "e"}, {300, 0, ""}, {0, 430, "h"}, {24, 424, ""}};
  for (const auto& [x, y, mark] : cases) {
    auto object = input.at(at(x, y));
    // A blocker takes the touch without being a target. This counts as "", just like a place where
    // nothing is hit.
    auto target = object ? object->get<TestTarget>() : nullptr;
    EXPECT_EQ(target ? target->mark : "", mark) << x << " " << y;
  }
}

TEST_F(Touches, BelongToWhoWasPressed) {
  open(
      R"(<Object><TestTarget mark="a" size="100 100"/><TestTarget mark="b" size="100 100" position="100 0"/></Object>)");
  input.move(at(0, 0));
  EXPECT_EQ(std::exchange(heard, ""), "a(>) ");
  // The finger presses "a" and is lifted over "b". The release still goes to "a", without a click
  // because the finger has left it, and "b" is entered but neither pressed nor released.
  input.press(at(0, 0));
  input.move(at(100, 0));
  input.release(at(100, 0));
  EXPECT_EQ(std::exchange(heard, ""), "a+ a< b> a- ");
  input.tap(at(100, 0));
  EXPECT_EQ(std::exchange(heard, ""), "b+ b- b! ");
  // The presses of two fingers overlap in time, and each release must find the target of its own
  // finger.
  input.press(at(0, 0), 1);
  input.press(at(100, 0), 2);
  input.release(at(0, 0), 1);
  input.release(at(100, 0), 2);
  EXPECT_EQ(std::exchange(heard, ""), "a> a+ b> b+ a- a! b- b! ");
}

TEST_F(Touches, EndWithTheirTarget) {
  open(R"(<Object><TestTarget mark="a" size="100 100"/><TestTarget mark="b" size="100 100"/></Object>)");
  auto b = target("b");
  // The target hides itself in its own pressed(), so it must get neither the release nor the click
  // of this tap.
  b->onPress = [&] { b->object().setActive(false); };
  input.tap(at(0, 0));
  EXPECT_EQ(std::exchange(heard, ""), "b> b+ ");
  b->object().setActive(true);
  b->onPress = [&] { b->object().destroy(); };
  input.press(at(0, 0), 0);
  input.tap(at(0, 0), 1);  // in the same frame, the object below gets the touch
  // The target of finger 0 was destroyed during the press, so nobody hears of this release.
  input.release(at(0, 0), 0);
  EXPECT_EQ(std::exchange(heard, ""), "b+ a> a+ a- a! ");
}

TEST_F(Touches, ScrollTheViewAround) {
  // Five rows of 100 make a content of 500 in a view of 200, so it can scroll by 300. The share is
  // 1 at the top and 0 at the end.
  auto object = open(R"(
    <ScrollView size="200 200">
      <Column size="200 0" fit="height" anchor="top">
        <TestTarget mark="a" size="200 100"/><TestTarget mark="b" size="200 100"/><TestTarget mark="c" size="200 100"/>
        <TestTarget mark="d" size="200 100"/><TestTarget mark="e" size="200 100"/>
      </Column>
    </ScrollView>)");
  auto view = object->get<ScrollView>();
  List<float> told;
  view->onScroll.add([&](Vec2 share) { told.push_back(share.y); });
  frames.pass(0.5);
  EXPECT_NEAR(view->share().y, 1, 0.01);

  // The view reaches from 100 down to -100, so this place lies in the second row. When the
  // scrolling begins, "b" loses its press, and the later release clicks nothing.
  input.press(at(0, -50));
  input.move(at(10, -50));  // not far enough to scroll
  input.move(at(0, -20));
  input.move(at(0, 100));
  frames.run(1);
  EXPECT_EQ(heard, "b> b+ bx ");
  // The finger went from -50 to 100, and the content follows the whole way of 150. That is half of
  // 300, hence the share of 0.5 below.
  EXPECT_NEAR(view->contentPosition().y, 150, 0.01);
  frames.pass(0.5);  // the finger rests, so the view isn't thrown
  input.release(at(0, 100));
  frames.pass(1);
  EXPECT_NEAR(view->share().y, 0.5, 0.01);
  // Both the scrolling and the long rest count: one report for the frame with the change and none
  // for the others.
  EXPECT_EQ(told.size(), 1u);

  // If the view is thrown beyond its end, it comes back.
  input.press(at(0, -50));
  // The finger moves the content by 80, from 150 to 230, which leaves a share of about 0.23.
  // Falling below 0.2 therefore shows that the view slides on after the release.
  for (int i = 0; i < 5; ++i) {
    input.move(at(0, -50 + 20 * static_cast<float>(i)));
    frames.run(1);
  }
  input.release(at(0, 30));
  frames.run(10);
  EXPECT_LT(view->share().y, 0.2f);
  frames.pass(2);
  EXPECT_NEAR(view->share().y, 0, 0.001);

  view->setVerticalShare(1);
  EXPECT_NEAR(view->contentPosition().y, 0, 0.01);
  // "d" lies between 300 and 400 in the content. With a margin of 10 its lower edge needs 410, and
  // 410 - 200 = 210.
  view->show(target("d")->object(), 10);
  EXPECT_NEAR(view->contentPosition().y, 210, 0.01);
  told.clear();
  frames.run(3);
  EXPECT_EQ(told.size(), 1u);  // scrolling by code is reported, too
  // A view that stands still must not ask for a new picture in each frame.
  Scene::current().needsDrawing = false;
  frames.run(3);
  EXPECT_FALSE(Scene::current().needsDrawing);

  constexpr float pixelsPerWheelStep = 120;
  input.roll(at(0, 0), {0, 1});
  EXPECT_NEAR(view->contentPosition().y, 210 - pixelsPerWheelStep, 0.01);
  // From 90, nine steps would lead far above the top, so the position stops at 0.
  input.roll(at(0, 0), {0, 9});
  EXPECT_NEAR(view->contentPosition().y, 0, 0.01);

  frames.pass(0.5);
  heard.clear();
  // The finger returns to where it pressed, and since nothing has scrolled in between, the press
  // is still good for a click.
  input.press(at(0, 0));
  input.move(at(90, 0));  // sideways, so no view scrolls
  input.release(at(0, 0));
  EXPECT_TRUE(heard.ends_with("! ")) << heard;
}

// Each case changes something around a button, then taps the button after 150 ms and again after 500 ms. The first
// tap doesn't count if the player may have meant something else: another control, or the same button with another
// price, which was in this place less than 300 ms ago.
TEST_F(Touches, CountUnlessSomethingElseCouldBeTouchedThere) {
  using Change = std::function<void(SceneObject&)>;
  auto show = [](const char* name) -> Change {
    return [name](SceneObject& page) { page.find(name)->setActive(true); };
  };
  auto hide = [](const char* name) -> Change {
    return [name](SceneObject& page) { page.find(name)->setActive(false); };
  };
  auto swap = [=](const char* from, const char* to) -> Change {
    return [=](SceneObject& page) {
      hide(from)(page);
      show(to)(page);
    };
  };
  // "other" is 500 high and reaches down to -250, so a button moved to (0, -200) lands where
  // "other" could be touched. In the case with (0, 150), "other" is hidden and the place was free.
  auto moveTo = [](Vec2 place) -> Change {
    return [place](SceneObject& page) { page.find("button")->setPosition(place); };
  };
  struct Case {
    const char* what;
    // Tells whether the first tap, after 150 ms, clicks. The second tap must click in every case.
    bool countsAtOnce;
    Change before, change;
    Vec2 finger{};  // from the middle of the button
  } cases[] = {
      {"nothing", true, {}, {}},
      {"it moves", true, {}, moveTo({0, 150})},
      {"it comes up over nothing", true, hide("button"), show("button")},
      {"it comes up over a list", true, swap("button", "list"), show("button")},
      {"a dialog that covered it has gone", true, show("dialog"), hide("dialog")},
      {"a lock that nobody sees has gone", true, show("lock"), hide("lock")},
      {"it takes another one's place", false, swap("button", "other"), swap("other", "button")},
      {"it does so behind a lock that nobody sees", false,
       [=](SceneObject& page) {
         swap("button", "other")(page);
         show("lock")(page);
       },
       [=](SceneObject& page) {
         swap("other", "button")(page);
         hide("lock")(page);
       }},
      {"it moves to where another one is", false, show("other"), [=](SceneObject& page) { moveTo({0, -200})(page); }},
      {"another one that lay over its corner has gone", false, show("corner"), hide("corner"), {92, 44}},
      {"an award that a tap closes has gone", false, show("award"), hide("award")},
      {"another price stands on it",
       false,
       {},
       [](SceneObject& page) { page.find("price")->get<Label>()->setText("60"); }},
      {"he comes back from an advertisement", false, {}, [](SceneObject&) { input.cancelAll(); }},
  };
  // The corner button covers 84 to 108 and 34 to 58, so the finger at (92, 44) is on it and also
  // on the button, which ends at 100 and 50.
  for (const auto& [what, countsAtOnce, before, change, finger] : cases) {
    auto page = open(R"(
      <Object>
        <ScrollView name="list" active="false" size="900 900"><Object size="900 2000"/></ScrollView>
        <Button name="other" active="false" size="200 500"/>
        <Button name="button" size="200 100"><Label name="price" text="30" margin="0"/></Button>
        <Button name="corner" active="false" size="24 24" position="96 46"/>
        <Object name="dialog" active="false" size="900 900"><Blocker/></Object>
        <PressArea name="award" active="false" size="900 900"/>
        <Object name="lock" active="false" size="900 900"><Blocker seen="false"/></Object>
      </Object>)");
    int clicks = 0;
    page->find("button")->get<Button>()->onClick.add([&] { ++clicks; });

    // An empty function stands for a case that needs no preparation or no change.
    if (before) before(*page);
    // Longer than the 300 ms, so that only `change` can make the first tap doubtful.
    frames.pass(1);
    if (change) change(*page);

    // Looked up after the change, because some cases move the button.
    Vec2 place = Screen::current().toPixels(page->find("button")->worldPosition()) + Vec2{finger.x, -finger.y};
    frames.pass(0.15);
    input.tap(place);
    EXPECT_EQ(clicks, countsAtOnce) << what;

    frames.pass(0.35);
    input.tap(place);
    // `countsAtOnce` counts as 0 or 1. So the total is 1 if the first tap was ignored, and 2
    // otherwise.
    EXPECT_EQ(clicks, 1 + countsAtOnce) << what;

    // Ends the frame as well, so that this page is gone before the next case opens its own.
    page->destroy();
    frames.run(1);
  }
}

TEST_F(Touches, DontClickAButtonWhosePriceChangesUnderTheFinger) {
  auto page = open(R"(<Button size="200 100"><Label name="price" text="free" margin="0"/></Button>)");
  int clicks = 0;
  page->get<Button>()->onClick.add([&] { ++clicks; });
  input.press(at(0, 0));
  // Both waits are longer than 300 ms, so it isn't the time since the change that prevents the
  // click, but the price having been another one at the press.
  frames.pass(1);
  page->find("price")->get<Label>()->setText("15");
  frames.pass(1);  // the price has changed while the finger rested on the button
  input.release(at(0, 0));
  EXPECT_EQ(clicks, 0);
}

TEST_F(Touches, ClickWhatMovesAwayUnderTheFingerUnlessItIsCoveredThen) {
  auto page = open(
      R"(<Object><TestTarget mark="a" size="100 100"/><TestTarget mark="b" size="100 100" position="300 0"/></Object>)");
  auto a = target("a");
  input.press(at(20, 0));
  // The target moves and the finger doesn't, so the release happens where "a" no longer is. It
  // still clicks, because the finger never left by itself.
  a->object().setPosition({0, 200});
  input.release(at(20, 0));
  EXPECT_EQ(std::exchange(heard, ""), "a> a+ a- a! ");
  input.press(at(0, 200));
  a->object().setPosition({300, 0});  // now "b" covers it
  input.release(at(0, 200));
  // "a" gets its release but no click, since "b" comes later and lies on top at the new place.
  EXPECT_TRUE(heard.ends_with("a- ")) << heard;
}

TEST_F(Touches, EndWhenTheScreenChangesItsSize) {
  open(R"(<Object><TestTarget mark="a" size="100 100"/></Object>)");
  input.press(at(0, 0));
  // The new size cancels the press, so "a" gets "x", and the later release reaches nobody.
  Screen::current().resize({1920, 1080});
  input.move(at(10, 0));
  input.release(at(10, 0));
  EXPECT_EQ(heard, "a> a+ ax a< ");
}

TEST_F(Touches, StopAListThatSlides) {
  auto object = open(R"(
    <ScrollView size="200 400">
      <Column size="200 0" fit="height" anchor="top"><TestTarget mark="a" size="200 9000"/></Column>
    </ScrollView>)");
  auto view = object->get<ScrollView>();
  frames.pass(0.5);
  // Moves the finger in five steps with a frame after each, so that the view sees a steady speed.
  // The caller presses and releases.
  auto drag = [&](int finger, float from, float to) {
    for (int step = 1; step <= 5; ++step) {
      input.move(at(0, mix(from, to, static_cast<float>(step) / 5)), finger);
      frames.run(1);
    }
  };
  input.press(at(0, -100));
  drag(0, -100, 100);
  input.release(at(0, 100));
  frames.run(5);
  heard.clear();
  float stopped = view->contentPosition().y;
  // This tap only stops the sliding: "a" is entered but not pressed, and the content stays where
  // it was. The next tap clicks again.
  input.tap(at(0, 0));
  frames.pass(0.5);
  EXPECT_EQ(heard, "a> ");
  EXPECT_EQ(view->contentPosition().y, stopped);
  input.tap(at(0, 0));
  EXPECT_EQ(heard, "a> a+ a- a! ");

  // Only the first of two fingers scrolls. When the first finger is lifted, the second one continues the
  // scrolling.
  input.press(at(0, -100), 0);
  input.press(at(0, -100), 1);
  drag(0, -100, 0);
  // The second finger makes the same way of 100, but the sum stays at 100 and doesn't become 200.
  drag(1, -100, 0);
  EXPECT_NEAR(view->contentPosition().y, stopped + 100, 1);
  input.release(at(0, 0), 0);
  frames.run(2);
  // Now the second finger leads. Its earlier way isn't made up for, so only these 50 are added:
  // 100 + 50 = 150.
  drag(1, 0, 50);
  EXPECT_NEAR(view->contentPosition().y, stopped + 150, 1);
  input.cancel(1);
}

TEST_F(Touches, ReachSmallButtonsFromBesideButNeverFromANeighbour) {
  // "small" reaches from -15 to 15, "next" from 35 to 65, and "wide" ends at -20. At x = 22 the
  // edge of "small" is 7 away and that of "next" 13, so "small" gets the touch. At 28 it is the
  // other way round. At -30 the finger is on "wide" itself, which goes before any neighbour.
  open(R"(
    <Object name="back" size="1000 1000"><Blocker/>
      <Button name="wide" size="200 100" position="-120 0"/>
      <Button name="small" size="30 30"/>
      <Button name="next" size="30 30" position="50 0"/>
      <Button name="enlarged" size="1 1" scale="100" position="0 300"/>
      <Button name="shrunk" size="200 200" scale="0.1" position="0 -300"/>
      <Object scale="0"><Button name="flat" size="100 100"/></Object>
      <Button name="thin" size="100 100" scale="1 0" position="300 0"/>
    </Object>)");
  // The size after scaling counts. "enlarged" is 100 wide, and 5 beside it is already a miss,
  // while "shrunk" is 20 wide and is reached at 40 from its middle but not at 50. Buttons with a
  // scale of 0 have no area and must not be hit, not even at their middle.
  struct Case {
    float x, y;
    const char* name;
  } cases[] = {{0, 40, "small"},     {-30, 0, "wide"},   {12, 0, "small"},      {22, 0, "small"},
               {28, 0, "next"},      {0, 50, "back"},    {45, 300, "enlarged"}, {55, 300, "back"},
               {40, -300, "shrunk"}, {50, -300, "back"}, {300, 0, "back"}};
  for (const auto& [x, y, name] : cases) EXPECT_EQ(input.at(at(x, y))->name, name) << x << " " << y;
}
