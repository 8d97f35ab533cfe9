// Tests tabs, rows, hints, buttons and the tooltip by touch.
#include <gtest/gtest.h>

#include "engine/draw/label.h"
#include "engine/draw/screen.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "game/core/singleton.h"
#include "game/ui/anims/auto_disable.h"
#include "game/ui/widgets/copy_pad.h"
#include "game/ui/widgets/dot_progress.h"
#include "game/ui/widgets/error_hint.h"
#include "game/ui/widgets/hint.h"
#include "game/ui/widgets/select_box.h"
#include "game/ui/widgets/selectable_button.h"
#include "game/ui/widgets/square_buttons.h"
#include "game/ui/widgets/tooltip.h"
#include "tests/frames.h"

namespace {
// Builds small widgets from XML or from the game's templates, works them with simulated touches
// and passing time, and checks what a player would see. The fixture gives each test a screen of
// the design size and places the widgets on its shared canvas. middle() turns a widget into the
// pixels at which a test touches it. Hints and the tooltip are reached through static calls, so
// the singletons are reset after each test.
struct SmallWidgets : testing::Test {
  SmallWidgets() { Screen::current().resize(Screen::design); }
  // This body runs before the member `frames` is destroyed, so the singletons are reset while
  // `frames` still exists.
  ~SmallWidgets() override { ResetSingletons(); }

  static SceneObject& canvas() { return Screen::current().canvas(); }
  template <class T>
  Ref<T> open(const Text& xml) {
    addTemplate("widget", xml);
    return TemplateOf<T>("widget").instantiate(canvas());
  }
  static Vec2 middle(const Component& widget) {
    // Goes from the widget's own coordinates through world coordinates to pixels. It starts at the
    // centre of the box, because the object's origin may lie elsewhere.
    return Screen::current().toPixels(widget.object().toWorld() * widget.object().box().centre());
  }

  Frames frames;
};
}  // namespace

TEST_F(SmallWidgets, ATabIsSelectedAsSoonAsItIsTouched) {
  auto box = open<SelectBox>("<SelectBox selectItemPrefab='Prefabs/UI/tab' Row.spacing='10' size='800 100'/>");
  Text told;
  for (int i = 0; i < 3; ++i) {
    auto tab = box->CreateItem();
    // `tab` and `i` are captured by value, because they end with each round of the loop, long
    // before a touch calls this.
    tab->SelectAction.add([&told, box, tab, i] {
      told += std::to_string(i);
      box->ShowItem(tab);
    });
  }
  frames.run(1);

  // Returns a letter for each tab: "x" if it is selected, else ".".
  auto selected = [&] {
    Text all;
    for (const auto& tab : box->Items()) all += tab->object().child("selectSwitch")->isActiveSelf() ? "x" : ".";
    return all;
  };

  // The finger presses a tab, but is lifted outside of it.
  input.press(middle(*box->Items()[1]));
  // The finger is still down here. The tab must have reacted to the press, without waiting for the
  // release.
  EXPECT_EQ(told, "1");
  EXPECT_EQ(selected(), ".x.");
  input.move(middle(*box->Items()[1]) + Vec2{300, 300});
  input.release(middle(*box->Items()[1]) + Vec2{300, 300});

  // The page of a tab is hidden when another tab is selected. After ActiveSelectSwitch(false), the tab never
  // looks selected, and its page stays visible.
  auto page = canvas().addChild("page");
  box->Items()[2]->SetPage(page);
  box->Items()[2]->ActiveSelectSwitch(false);
  box->ShowItem(box->Items()[0]);
  EXPECT_TRUE(page->isActiveSelf());
  // From here on, tab 2 follows the selection again. ShowItem(nullptr) selects no tab, so the page
  // that stayed visible above is now hidden.
  box->Items()[2]->ActiveSelectSwitch(true);
  box->ShowItem(nullptr);
  EXPECT_FALSE(page->isActiveSelf());
  EXPECT_EQ(selected(), "...");

  box->RemoveItem(box->Items()[0]);
  frames.run(1);
  EXPECT_EQ(box->Items().size(), 2u);
  box->RemoveItems();
  frames.run(1);
  // Looks at the children of the box instead of Items(), so a tab that is off the list but still
  // in the scene would be noticed.
  EXPECT_TRUE(box->object().children().empty());
}

TEST_F(SmallWidgets, HintsFloatAndAreUsedAgain) {
  // Ten hints are made in advance.
  auto layer = canvas().addChild("hints");
  Hint::Initialization(layer, "Prefabs/UI/hint");
  EXPECT_EQ(layer->children().size(), 10u);
  auto shown = [&] {
    Text all;
    // Hints that aren't in use are skipped: ten exist from the start, but only the texts of the
    // visible ones are listed.
    for (const auto& hint : layer->all<Hint>()) all += hint->object().first<Label>()->text() + ";";
    return all;
  };

  // A button with a hint is grey. A tap shows the hint and does nothing else.
  auto button = open<Button>("<Button size='200 100' frame='frames/button_primary'/>");
  int clicks = 0;
  button->onClick.add([&] { ++clicks; });
  Hint::Add(button, "Open from level 12", true);
  input.tap(middle(*button));
  Hint::Show("second");
  EXPECT_EQ(clicks, 0);
  EXPECT_EQ(shown(), "Open from level 12;second;");
  EXPECT_NE(button->get<Image>()->color(), Color{});
  // With `false`, the button loses its hint and gets back the default colour, Color{}.
  Hint::Add(button, "", false);
  EXPECT_EQ(button->get<Image>()->color(), Color{});

  // Hints disappear after 1.5 s.
  frames.pass(1.4);
  EXPECT_EQ(shown(), "Open from level 12;second;");
  frames.pass(0.2);
  EXPECT_EQ(shown(), "");

  // The game has ten hints, which it uses again and again. If more are visible at a time, it creates new ones.
  for (int i = 0; i < 12; ++i) Hint::Show(std::to_string(i));
  // No frame passes between the calls, so no hint becomes free again. The ten that exist serve the
  // first ten texts, and two more are created.
  EXPECT_EQ(layer->children().size(), 12u);
  frames.pass(0.5);
  // With twelve hints visible, the first child is in use, in whatever order hints are taken. After
  // half a second it must have its full size.
  EXPECT_FLOAT_EQ(layer->children()[0]->scale().x, 1);
}

TEST_F(SmallWidgets, HintsInQuickSuccessionStayApartAndOnTheScreen) {
  auto layer = canvas().addChild("hints");
  Hint::Initialization(layer, Template("Prefabs/UI/hint"));
  for (const char* text : {"Not yet", "Not yet",
                           "You have enough requests out, and more than enough. Wait for an answer to one of them."}) {
    Hint::Show(text);
    // Three hints take 0.75 s in all, which is less than the 1.5 s that a hint lasts. So all of
    // them are still visible when they are measured.
    frames.pass(0.25);
  }

  // Older hints move up to make room for the new one.
  auto labels = layer->all<Label>();
  ASSERT_EQ(labels.size(), 3u);
  auto height = [&](size_t i) {
    Vec2 worldPlace = labels[i]->object().toWorld() * Vec2{};
    // Measured in the layer's own coordinates, so the distances below don't depend on the scale of
    // the screen.
    return (layer->toWorld().inverse() * worldPlace).y;
  };
  EXPECT_GT(height(0) - height(1), 105);
  EXPECT_GT(height(1) - height(2), 105);

  EXPECT_EQ(labels[0]->lineCount(), 1);
  EXPECT_EQ(labels[2]->lineCount(), 2);
  EXPECT_LT(labels[2]->object().parent()->size().x, 1080);
}

TEST_F(SmallWidgets, TheTooltipPointsAtItsTargetFromWhereThereIsRoom) {
  auto tooltip = TemplateOf<Tooltip>("Prefabs/UI/tooltip").instantiate(canvas());
  auto target = canvas().addChild("target");
  target->setSize({100, 100});
  auto bubble = tooltip->object().find("bubble");
  // The object's name tells at which edge of the bubble the arrow sits, the variable where it
  // points. The arrow at the bottom edge points down, to a target below the bubble.
  auto arrowDown = tooltip->object().find("_arrowBottom")->children()[0];
  auto arrowUp = tooltip->object().find("_arrowTop")->children()[0];

  // The bubble goes above the target except at height 880, where there is too little room. With x
  // at -480 or 480, a bubble centred on the target could leave the screen at the side.
  struct Case {
    Vec2 target;
    bool isAbove;  // whether the bubble must appear above the target
  } cases[] = {{{0, 0}, true}, {{-480, 300}, true}, {{480, -800}, true}, {{0, 880}, false}, {{-480, 880}, false}};
  for (auto [place, isAbove] : cases) {
    target->setPosition(place);
    Tooltip::Show(target, "What this is and what it does");
    frames.run(1);

    Box bubbleBox = bubble->worldBox();
    Box screenBox = canvas().worldBox();
    Box targetBox = target->worldBox();
    EXPECT_TRUE(bubbleBox.min.x > screenBox.min.x && bubbleBox.max.x < screenBox.max.x);
    EXPECT_EQ(bubbleBox.min.y > targetBox.max.y, isAbove);
    // If the bubble overlapped its target, both comparisons would be false. So one of the two
    // checks fails then, whichever side is expected.
    EXPECT_EQ(bubbleBox.max.y < targetBox.min.y, !isAbove);

    EXPECT_EQ(arrowDown->isActive(), isAbove);
    EXPECT_EQ(arrowUp->isActive(), !isAbove);
    auto arrow = isAbove ? arrowDown : arrowUp;
    // The bubble may be shifted sideways to stay on the screen, but the arrow must still stand at
    // the target's x.
    EXPECT_NEAR(arrow->worldPosition().x, target->worldPosition().x, 0.1f);
  }

  // The next touch anywhere only closes the tooltip.
  auto button = open<Button>("<Button size='100 100'/>");
  // The button comes before the tooltip among the canvas's children, so that the tooltip gets the
  // touch first.
  button->object().moveFirst();
  int clicks = 0;
  button->onClick.add([&] { ++clicks; });
  frames.pass(0.4);
  input.tap(middle(*button));
  EXPECT_FALSE(bubble->isActive());
  EXPECT_EQ(clicks, 0);
  // The same tap again reaches the button, so it was the tooltip that kept the first one from it.
  input.tap(middle(*button));
  EXPECT_EQ(clicks, 1);

  // The tooltip disappears together with the object that it explains.
  Tooltip::Show(target, "Gone in a moment");
  EXPECT_TRUE(bubble->isActive());
  target->setActive(false);
  frames.run(1);
  EXPECT_FALSE(bubble->isActive());
}

TEST_F(SmallWidgets, ALockedButtonDoesNothingASwitchTurnsAndACopyPadTellsItsText) {
  // A button that can be locked.
  auto square = open<SquareButtons>(
      "<SquareButtons size='100 100' _isGraphicLock='true' _lockTextColor='#FF0000'><Label name='_buttonText' "
      "color='#00FF00'/><Image "
      "name='_buttonIco'/><Object name='_lockSwitch' active='false'/></SquareButtons>");
  int clicks = 0;
  SquareButtonstExtensions::SetClickDown(square, [&] { ++clicks; });
  square->SetLock(true);
  frames.pass(0.4);
  // The label was green, #00FF00. Locked, it has the red of `_lockTextColor`, #FF0000, which is
  // {1, 0, 0, 1}.
  EXPECT_EQ(square->object().first<Label>()->color(), (Color{1, 0, 0, 1}));
  EXPECT_TRUE(square->object().child("_lockSwitch")->isActiveSelf());
  input.tap(middle(*square));
  EXPECT_EQ(clicks, 0);
  square->SetLock(false);
  input.tap(middle(*square));
  EXPECT_EQ(clicks, 1);
  // Removed so that it can't take touches meant for the next widget.
  square->object().destroy();

  // A switch as in the settings.
  auto switcher = TemplateOf<SelectableButton>("Prefabs/Settings/Switch").instantiate(canvas());
  Text told;
  switcher->Init(true, [&](bool isOn) { told += isOn ? "+" : "-"; });
  frames.pass(0.4);
  input.tap(middle(*switcher));
  input.tap(middle(*switcher));
  // Init() itself reports the first state, "+". The two taps then add "-" and "+".
  EXPECT_EQ(told, "+-+");
  switcher->object().destroy();

  // A button that copies a text.
  auto pad = TemplateOf<CopyPad>("Prefabs/UI/copy_pad").instantiate(canvas());
  pad->SetClick([&](const Text& text) { told = text; });
  // The second argument is a prefix for the label. The text that is handed to the callback is the
  // first argument alone.
  pad->Init("#7", "Clan ");
  EXPECT_EQ(pad->object().first<Label>()->text(), "Clan #7");
  pad->object().first<Button>()->onClick();
  EXPECT_EQ(told, "#7");
}

TEST_F(SmallWidgets, AnEffectLastsItsWholeTimeHoweverOftenItIsShown) {
  addTemplate("effect", "<Object><AutoDisable _timer='1'/></Object>");
  auto effect = Template("effect").instantiate(canvas());
  int ends = 0;
  effect->get<AutoDisable>()->SetDisableEvent([&] { ++ends; });
  frames.pass(0.6);
  // Switching the effect off and on starts its second anew. 0.6 s later, 1.2 s have passed in all,
  // but the effect is still visible. After another 0.5 s it has had 1.1 s and is gone. Switching
  // it off by hand doesn't count as an end, so `ends` is 1.
  effect->setActive(false);
  effect->setActive(true);
  frames.pass(0.6);
  EXPECT_TRUE(effect->isActive());
  frames.pass(0.5);
  EXPECT_FALSE(effect->isActive());
  EXPECT_EQ(ends, 1);
}

TEST_F(SmallWidgets, DotsAndStripsFollowTheirNumber) {
  auto dots = TemplateOf<DotProgress>("Prefabs/UI/dots").instantiate(canvas());
  auto lit = [&] {
    Text all;
    for (const auto& dot : dots->object().children()) {
      // Init(5) follows Init(9) without a frame between them, so dots that were taken away may
      // still be among the children.
      if (!dot->isAlive()) continue;
      bool isLit = dot->child("_activeSwitch")->isActiveSelf();
      all += isLit ? "x" : ".";
    }
    return all;
  };
  dots->Init(9);
  dots->Init(5);
  EXPECT_EQ(lit(), ".....");
  dots->SetLevel(2);
  EXPECT_EQ(lit(), "xx...");
  // A level above the number of dots lights all five and adds none.
  dots->SetLevel(7);
  EXPECT_EQ(lit(), "xxxxx");

  auto hint = open<ErrorHint>(
      "<ErrorHint template='Prefabs/UI/error_hint' position='0 -500' Text.text='One&#10;Two&#10;Three'/>");
  frames.run(1);
  List<float> places;
  for (const auto& strip : hint->object().child("bgContainer")->children()) places.push_back(strip->localPosition().y);
  // Each line of the text, separated by &#10;, gets its own strip, 60 below the one before. The
  // places are relative to the container, so the hint's own position of -500 doesn't appear in
  // them.
  EXPECT_EQ(places, (List<float>{0, -60, -120}));
}
