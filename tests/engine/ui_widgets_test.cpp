// Tests the widgets by touch and through the functions that screens call.
#include <gtest/gtest.h>

#include "engine/draw/draw_list.h"
#include "engine/draw/screen.h"
#include "engine/template/template.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/text_input.h"
#include "engine/ui/toggle.h"
#include "tests/frames.h"

namespace {
// Fixture that opens a widget on the canvas and touches it through the global `input`. Touches are
// given in pixels, so middle() converts the centre of a widget from its own coordinates to the
// world and then to the screen.
struct Widgets : testing::Test {
  Frames frames;
  Widgets() { Screen::current().resize(Screen::design); }
  // Ends touches that a test leaves pressed, so that they don't reach the next test.
  ~Widgets() override { input.cancel(); }

  template <class T>
  Ref<T> open(const Text& xml) {
    addTemplate("widget", xml);
    return TemplateOf<T>("widget").instantiate(Screen::current().canvas());
  }
  static Vec2 middle(const Component& widget) {
    return Screen::current().toPixels(widget.object().toWorld() * widget.object().box().centre());
  }
};
}  // namespace

TEST_F(Widgets, ButtonGivesWayAndActsOnRelease) {
  auto button = open<Button>("<Button size='200 100' anchor='bottom' position='0 50'/>");
  int clicks = 0;
  button->onClick.add([&] { ++clicks; });
  // set() replaces the handler added before, so one click counts 10 and not 11.
  button->onClick.set([&] { clicks += 10; });
  input.press(middle(*button));
  frames.pass(0.2);
  constexpr float drop = 4;  // a pressed button gets smaller and sinks a little
  EXPECT_FLOAT_EQ(button->object().scale().x, 0.95f);
  EXPECT_FLOAT_EQ(button->object().position().y, 50 - drop);
  EXPECT_EQ(clicks, 0);
  button->object().setPosition({0, 60});  // meanwhile, a layout moves the button
  input.release(middle(*button));
  frames.pass(0.3);
  EXPECT_FLOAT_EQ(button->object().scale().x, 1);
  // The button must end where the layout put it. Going back to the 50 from before the press would
  // undo the layout.
  EXPECT_FLOAT_EQ(button->object().position().y, 60);
  EXPECT_EQ(clicks, 10);

  button->setInteractable(false);
  input.tap(middle(*button));
  EXPECT_EQ(clicks, 10);
  button->setInteractable(true);
  input.press(middle(*button));
  frames.pass(0.2);
  button->object().setActive(false);
  // Hiding resets the scale at once, without a frame in between.
  EXPECT_FLOAT_EQ(button->object().scale().x, 1);
  button->object().setActive(true);
  input.release(middle(*button));
  EXPECT_EQ(clicks, 10);  // the button was hidden meanwhile, so the old touch no longer counts
}

TEST_F(Widgets, PressAreaActsAtOnceAndOnlyOnce) {
  auto area = open<PressArea>("<PressArea margin='0'/>");
  int presses = 0;
  // The action destroys the area while the area is still handling the press. The second finger
  // then finds nothing to press.
  area->setAction([&] {
    ++presses;
    area->object().destroy();
  });
  input.press({5, 5}, 0);
  input.press({500, 500}, 1);
  EXPECT_EQ(presses, 1);
  input.cancel(1);
}

TEST_F(Widgets, SliderFollowsFingerAndCode) {
  auto slider = open<Slider>(
      "<Slider template='' size='200 40' lowest='10' highest='20' whole='true' value='12'><Object><Object name='fill' "
      "anchor='stretch'/></Object></Slider>");
  List<float> told;
  slider->onChange.add([&](float value) { told.push_back(value); });
  // The value 12 lies at (12 - 10) / (20 - 10) = 0.2 of the range, and the filled part ends there.
  EXPECT_FLOAT_EQ(slider->object().find("fill")->placement().anchorMax.x, 0.2f);

  // The slider keeps its value within the range. setSilently() changes the value without a report.
  input.press(middle(*slider) + Vec2{40, 0});
  input.move(middle(*slider) + Vec2{500, 0});
  input.release(middle(*slider) + Vec2{500, 0});
  slider->setValue(3);
  slider->setSilently(15);
  EXPECT_EQ(told, (List<float>{17, 20, 10}));

  // An empty range has no share to calculate, as that would divide by zero.
  slider->setRange(5, 5);
  EXPECT_EQ(slider->share(), 0);
  slider->setInteractable(false);
  // A slider that is not interactable is not even found by a touch.
  EXPECT_FALSE(input.at(middle(*slider)));
}

TEST_F(Widgets, OneToggleOfAGroupIsOn) {
  auto row = open<Component>("<Row size='300 100'><ToggleGroup/><Toggle isOn='true'/><Toggle/><Toggle/></Row>");
  auto toggles = row->object().all<Toggle>();
  ASSERT_EQ(toggles.size(), 3u);
  Text told;
  for (size_t i = 0; i < 3; ++i)
    toggles[i]->onChange.add([&told, i](bool on) { told += fmt::format("{}{} ", i, on ? "+" : "-"); });
  // The row places its toggles in this frame. Before that, middle() would not give each its own
  // spot.
  frames.run(1);
  EXPECT_EQ(row->get<ToggleGroup>()->selected(), toggles[0]);

  // A second tap on the selected toggle changes nothing.
  input.tap(middle(*toggles[1]));
  input.tap(middle(*toggles[1]));
  toggles[2]->setOn(true);
  // The old toggle reports that it is off before the new one reports that it is on. This holds for
  // taps and for setOn() alike.
  EXPECT_EQ(told, "0- 1+ 1- 2+ ");
  EXPECT_TRUE(toggles[2]->object().find("shownOn")->isActiveSelf());
  EXPECT_FALSE(toggles[1]->object().find("shownOn")->isActiveSelf());
}

TEST_F(Widgets, TextInputTakesWhatFits) {
  auto field = open<TextInput>("<TextInput longest='6'/>");
  Text told;
  field->onChange.add([&](const Text& text) {
    told += text + ";";
    // Setting the text from code must not report a change, or this handler would call itself
    // forever.
    field->setText(text + "#");  // the handler always sets another text
    field->setText(text);
  });
  field->onSubmit.add([&](const Text& text) { told += "submit " + text + ";"; });
  field->onEnd.add([&](const Text& text) { told += "end " + text + ";"; });

  // Without the focus, the field takes no text.
  input.text("lost");
  input.tap(middle(*field));
  EXPECT_TRUE(field->hasFocus());

  // The field leaves out line breaks, broken letters, and all letters after the sixth.
  input.text("añ😀\n");
  input.key(Key::left);
  input.key(Key::backspace);
  input.text("\xFFxy");
  input.key(Key::end);
  input.text("12345");
  // The caret stands before the emoji when `ñ` is erased, so `xy` goes in there. That makes four
  // letters, and only two of the five digits still fit. An emoji counts as one letter, however
  // many bytes it has.
  EXPECT_EQ(field->text(), "axy😀12");
  input.key(Key::enter);
  EXPECT_FALSE(field->hasFocus());
  // Moving the caret reports nothing. Enter submits first and then ends the input.
  EXPECT_EQ(told, "añ😀;a😀;axy😀;axy😀12;submit axy😀12;end axy😀12;");

  // A field for whole numbers, with a filter that changes some digits.
  auto number = open<TextInput>("<TextInput whole='true'/>");
  number->filter = [](char32_t letter) -> char32_t {
    if (letter == '9') return '0';
    if (letter == '5') return 0;  // leaves the letter out
    return letter;
  };
  number->focus();
  input.text("-1-2a 39.5");
  // The second minus, the `a`, the space and the point don't belong in a whole number. The filter
  // turns 9 into 0 and drops 5, which leaves -1230.
  EXPECT_EQ(number->text(), "-1230");
  number->object().destroy();
  EXPECT_FALSE(input.focused());
}

TEST_F(Widgets, TextInputTakesAndErasesWholeLetters) {
  auto field = open<TextInput>("<TextInput/>");
  field->focus();
  // A line break inside the text becomes one space, even as `\r\n`, and one at the end is dropped.
  // Backspace takes a joined family, a thumb with its skin colour or a flag as a whole, though
  // each consists of several code points.
  struct Case {
    const char *typed, *text, *erased;
  } cases[] = {
      {"two\r\nlines\n", "two lines", "two line"},
      {"a👨‍👩‍👧", "a👨‍👩‍👧", "a"},
      {"👍🏽🇮🇸", "👍🏽🇮🇸", "👍🏽"},
      {"कि", "कि", "क"},  // the vowel is deleted alone
      {"é", "é", ""},
  };
  for (const auto& [typed, text, erased] : cases) {
    field->setText("");
    input.text(typed);
    EXPECT_EQ(field->text(), text);
    input.key(Key::backspace);
    EXPECT_EQ(field->text(), erased);
  }
}

TEST_F(Widgets, TextInputShowsWhatIsBeingComposed) {
  auto field = open<TextInput>("<TextInput/>");
  auto shown = field->object().find("label")->get<Label>();
  field->focus();
  input.text("東京");
  input.key(Key::left);
  input.compose("にほん");
  EXPECT_EQ(shown->text(), "東にほん京");
  input.key(Key::backspace);  // belongs to the text that is being composed
  // Text being composed appears only in the label, at the caret. The field keeps its text until
  // input.text() puts the final letters in place of the composed ones.
  EXPECT_EQ(field->text(), "東京");
  input.text("日本");
  EXPECT_EQ(shown->text(), "東日本京");
  input.compose("に");
  input.focus(nullptr);
  // Losing the focus drops the unfinished composition.
  EXPECT_EQ(shown->text(), "東日本京");
}

// The caret must be visible at the place where the next letter will appear.
TEST_F(Widgets, TextInputShowsTheEndOfALongLine) {
  auto field = open<TextInput>("<TextInput/>");
  auto caret = field->object().find("caret"), label = field->object().find("label");
  field->focus();
  frames.run(1);
  Box room = label->worldBox();
  input.text("سلام");
  // Arabic runs from right to left, so the next letter appears at the left edge, and the start of
  // the text is further right.
  EXPECT_NEAR(caret->worldPosition().x, room.min.x, 0.1);
  input.key(Key::home);
  EXPECT_GT(caret->worldPosition().x, room.min.x + 0.5f);
  field->setText("");
  for (int letters = 0; letters < 250; letters += 10) input.text("ten letter");
  EXPECT_NEAR(caret->worldPosition().x, room.max.x, 0.1);
  DrawList list;
  auto drawn = [&] {
    list.build(Scene::current().root());
    return list.vertices().size();
  };
  auto withText = drawn();
  label->setActive(false);
  // The text has been scrolled far to the left. Its visible end must still be drawn, so hiding the
  // label has to remove more than 40 vertices.
  EXPECT_GT(withText, drawn() + 40);
}

TEST_F(Widgets, TextInputOfSeveralLinesKeepsItsCaretInSight) {
  auto field = open<TextInput>("<TextInput template='Prefabs/Widgets/TextArea' lines='many'/>");
  auto caret = field->object().find("caret");
  field->focus();
  input.text("😀 first");
  Vec2 firstLine = caret->worldPosition();
  input.key(Key::enter);
  input.text("second");
  EXPECT_LT(caret->worldPosition().y, firstLine.y);
  // A touch at the old caret position puts the caret back at the end of the first line, so the `!`
  // lands there.
  input.press(Screen::current().toPixels(firstLine));
  input.release(Screen::current().toPixels(firstLine));
  input.text("!");
  EXPECT_EQ(field->text(), "😀 first!\nsecond");

  input.key(Key::end);
  for (int i = 0; i < 60; ++i) {
    input.text(" and more");
    // Checked after each piece, as the caret may leave the field at any new line.
    ASSERT_TRUE(field->object().worldBox().contains(caret->worldBox().min)) << i;
  }
}

// A text that is higher than the field also reaches beyond its upper edge if it is centred.
TEST_F(Widgets, TextInputWithACentredTextShowsItsFirstLine) {
  auto field =
      open<TextInput>("<TextInput template='Prefabs/Widgets/TextArea' lines='many' label.verticalAlign='middle'/>");
  auto caret = field->object().find("caret");
  field->focus();
  field->setText("1\n2\n3\n4\n5\n6\n7\n8\n9");
  input.key(Key::home);
  // The upper corner counts here, because a centred text that is too high runs out at the top as
  // well.
  EXPECT_TRUE(field->object().worldBox().contains(caret->worldBox().max));
}
