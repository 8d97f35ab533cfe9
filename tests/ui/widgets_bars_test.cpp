// Tests bars that move to their value, and labels that count time.
#include <gtest/gtest.h>

#include "engine/draw/label.h"
#include "engine/draw/screen.h"
#include "engine/template/template.h"
#include "engine/ui/slider.h"
#include "game/core/singleton.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/timer_chat.h"
#include "game/ui/widgets/timer_item.h"
#include "tests/frames.h"

namespace {
struct Bars : testing::Test {
  ~Bars() override { ResetSingletons(); }

  template <class T>
  Ref<T> open(const Text& xml) {
    addTemplate("widget", xml);
    return TemplateOf<T>("widget").instantiate(Screen::current().canvas());
  }
  Ref<ProgressBar> bar() {
    auto bar = open<ProgressBar>(
        "<ProgressBar template='' _overallProgressCurve='linear'><Slider template='' name='_downSlider'/><Slider "
        "template='' "
        "name='_upSlider'/></ProgressBar>");
    bar->Init(100, true);
    return bar;
  }
  static Text shares(const Ref<ProgressBar>& bar) {
    auto sliders = bar->object().all<Slider>(true);
    return fmt::format("{:.2f} {:.2f}", sliders[1]->value(), sliders[0]->value());  // the front bar, then the back bar
  }
  // The callbacks of the bars change these counters, also when the destructor of `frames` clears the scene. So
  // the counters are declared before `frames`, to be destroyed after it.
  int ends = 0, breaks = 0;
  Frames frames;
};
}  // namespace

TEST_F(Bars, AChangeShowsAtOnceAndTheOtherBarFollows) {
  auto bar = this->bar();
  auto end = [&] { ++ends; };
  bar->SetValue(30);
  bar->ChangeValue(50);
  EXPECT_EQ(shares(bar), "0.30 0.50");
  bar->OverallSlider(end);
  frames.pass(0.45);
  EXPECT_EQ(shares(bar), "0.30 0.50");
  frames.pass(0.3);
  EXPECT_NE(shares(bar), "0.30 0.50");
  EXPECT_EQ(ends, 0);
  frames.pass(0.3);
  EXPECT_EQ(shares(bar), "0.50 0.50");
  EXPECT_EQ(ends, 1);
  bar->OverallSlider(end);  // nothing has changed
  EXPECT_EQ(ends, 2);

  bar->ChangeValue(20);
  EXPECT_EQ(shares(bar), "0.20 0.50");
  bar->OverallSlider(end);
  frames.pass(1.1);
  EXPECT_EQ(shares(bar), "0.20 0.20");
  EXPECT_EQ(ends, 3);

  bar->ChangeValue(UINT64_MAX);
  EXPECT_EQ(shares(bar), "0.20 1.00");
  bar->SetMinValue(40);
  bar->SetValue(70);
  EXPECT_EQ(shares(bar), "0.50 0.50");
  bar->SetSliderOverallValue(15);  // shows how full the bar would be with 15 more
  EXPECT_EQ(shares(bar), "0.50 0.75");
  bar->CompleteOverall();
  EXPECT_EQ(shares(bar), "0.50 0.50");
  bar->SetValueMax(40);
  bar->SetValue(40);
  EXPECT_EQ(shares(bar), "0.00 0.00");
}

// Screens wait until the bar has finished its movement. So they must also continue if the movement is cut off.
TEST_F(Bars, WhoeverWaitsForTheCatchUpGoesOnWhenItIsCutOff) {
  for (auto cut : List<std::function<void(Ref<ProgressBar>)>>{
           [](auto bar) { bar->CompleteOverall(); },
           [](auto bar) { bar->object().setActive(false); },
           [](auto bar) { bar->object().destroy(); },
           [](auto bar) { bar->ChangeValue(10), bar->OverallSlider(); },
       }) {
    auto bar = this->bar();
    ends = 0;
    breaks = 0;
    bar->OnBreakAction.add([&] { ++breaks; });
    bar->SetValue(50);
    bar->ChangeValue(80);
    bar->OverallSlider([&] { ++ends; });
    frames.pass(0.6);
    cut(bar);
    EXPECT_EQ(ends, 1);
    frames.pass(2);
    EXPECT_EQ(ends, 1);
    if (!bar) EXPECT_GT(breaks, 0);
  }
}

TEST_F(Bars, TimersCountDownInTheLayoutThatFits) {
  auto timer = open<TimerItem>("<TimerItem><Label name='timeText'/></TimerItem>");
  auto text = [&] { return timer->object().first<Label>(true)->text(); };

  // This test loads no texts. So the key "Time.d" appears instead of the text for "days", and so on.
  for (auto [seconds, shown] : List<std::pair<int, Text>>{
           {90061, "1Time.d 1Time.h"}, {3725, "1Time.h 2Time.m"}, {65, "1Time.m 5Time.s"}, {59, "59Time.s"}, {0, ""}}) {
    EXPECT_EQ(TimerItem::GetExpTimeBySecond(seconds), shown);
  }
  timer->SetEndTimeAction([&] { ++ends; });
  timer->Init(61);
  EXPECT_EQ(text(), "1Time.m 1Time.s");
  frames.pass(2.01);
  EXPECT_EQ(text(), "59Time.s");
  timer->object().setActive(false);
  frames.pass(10);
  timer->object().setActive(true);
  EXPECT_EQ(text(), "48Time.s");
  for (int i = 0; i < 45; ++i) frames.run(1, 1.013);  // the delays of late frames must not add up
  EXPECT_EQ(text(), "3Time.s");
  EXPECT_EQ(ends, 0);
  frames.pass(10);
  EXPECT_EQ(text(), "0Time.s");
  EXPECT_EQ(ends, 1);

  // If a callback sets another one, that is called at the end of the next countdown.
  timer->SetEndTimeAction([&] { timer->SetEndTimeAction([&] { ends += 10; }); });
  for (int expected : {1, 11}) {
    timer->Init(2);
    frames.pass(5);
    EXPECT_EQ(ends, expected);
  }

  // With no time left, a callback that is set after Init() is still called.
  timer->Init(0);
  timer->SetEndTimeAction([&] { ends += 100; });
  frames.pass(1);
  EXPECT_EQ(ends, 111);
}

TEST_F(Bars, TimeSinceIsRefreshedEveryHalfMinute) {
  auto label = open<TimerChat>("<TimerChat><Label name='_timeText'/></TimerChat>");
  auto text = [&] { return label->object().first<Label>()->text(); };
  frames.run(3);
  label->ShowTime(45);
  EXPECT_EQ(text(), "Time.online");
  label->SetLocalizeMode(TimerChat::LocalizeMode::now);
  frames.pass(31);
  EXPECT_EQ(text(), "1Time.m");
  for (auto [seconds, shown] : {std::pair{30, "Time.now"}, {7200, "2Time.h"}, {40 * 86400, "40Time.d"}}) {
    label->ShowTime(seconds);
    EXPECT_EQ(text(), shown);
  }
}
