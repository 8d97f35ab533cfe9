// Tests how labels break, order and shrink their text.
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/draw/atlas.h"
#include "engine/draw/draw_list.h"
#include "engine/draw/label.h"
#include "engine/draw/rich_text.h"
#include "engine/draw/screen.h"
#include "engine/draw/text_layout.h"
#include "engine/scene/scene.h"

namespace {
// Checks how text becomes lines, pieces and pictures of letters, partly with layOutText() alone
// and partly with a Label on the canvas. A layout has the widths of its lines and a list of
// pieces; each piece has a run of text with its font, and the number of its line. Tests with a
// label change its settings or its room and then ask for the layout again, or build a DrawList
// from the whole scene. The scene is cleared after each test because those lists would otherwise
// contain the labels of earlier ones.
struct TextTest : testing::Test {
  TextTest() { Screen::current().resize(Screen::design); }
  ~TextTest() override { Scene::current().clear(); }

  // Joins the pieces of each line in the order of the layout, which is from left to right on the
  // screen. The list is as long as lineWidths, so a line without pieces stays in it as an empty
  // text.
  static List<Text> lines(const TextLayout& layout) {
    List<Text> lines(layout.lineWidths.size());
    for (const auto& piece : layout.pieces) lines[static_cast<size_t>(piece.line)] += piece.run.text;
    return lines;
  }
  static Ref<Label> label(const Text& text, Vec2 room) {
    auto object = Screen::current().canvas().addChild();
    object->place({.size = room});
    auto label = object->add<Label>();
    label->setText(text);
    return label;
  }
};

TEST_F(TextTest, TagsAreReadAndEverythingElseIsText) {
  struct Case {
    const char* source;
    const char16_t* text;
    const char* marks;  // for each letter: "b" bold, "c" coloured, "x" both, "." plain
  };
  // Tags needn't be nested properly: in the second case the colour ends before the bold does, so
  // "c" is still bold. When an inner colour ends, the outer one returns, which is why "b" in the
  // third case is coloured. A backslash followed by "n" counts as a line break, and "\r" is
  // dropped.
  for (auto [source, text, marks] : {
           Case{"a<color=#FF0000>b</color>c", u"abc", ".c."},
           Case{"<color=FFDE3C>a<b>b</color>c</b>d", u"abcd", "cxb."},
           Case{"<color=#F00><color=\"#00FF0080\">a</color>b</color>", u"ab", "cc"},
           Case{"<COLOR=#FF0000FF>A</COLOR>\\NB", u"A\nB", "c.."},
           Case{"1 < 2 > 0 <i>", u"1 < 2 > 0 <i>", "............."},
           // There is no colour "none". Closing tags are never shown, even if no such tag is open.
           Case{"<color=none>a</b></color>", u"<color=none>a", "............."},
           Case{"a\\nb\r\nc", u"a\nb\nc", "....."},
           Case{"<b", u"<b", ".."},
           Case{"", u"", ""},
       }) {
    auto read = readRichText(source);
    EXPECT_EQ(read.text, text) << source;

    Text found;
    for (size_t i = 0; i < read.text.size(); ++i) {
      const auto& span = read.spanAt(i);
      if (span.bold && span.colored) found += "x";
      else if (span.bold) found += "b";
      else if (span.colored) found += "c";
      else found += ".";
    }
    // There is one mark for each UTF-16 unit of the text, so this fails as well if a tag was left
    // in or a letter was lost.
    EXPECT_EQ(found, marks) << source;
  }
  // plainText() leaves tags and written line breaks as they are.
  EXPECT_EQ(plainText("<b>me</b>\\n").text, u"<b>me</b>\\n");
}

TEST_F(TextTest, LinesBreakBetweenWords) {
  struct Case {
    const char* text;
    float width;
    List<Text> lines;
  };
  // A width of 0 sets no limit. Spaces at the end of a line don't count. A word that is wider than
  // the line is broken between its letters, and its rest shares a line with the next word. Chinese
  // may break without spaces: letters of size 36 fit three times into 120.
  for (const auto& [text, width, wanted] : {
           Case{"one two three", 0, {"one two three"}},
           Case{"one two three", 150, {"one two", "three"}},
           Case{"one\n\ntwo  ", 150, {"one", "", "two"}},
           Case{"a Donaudampfschifffahrt b", 200, {"a", "Donaudam", "pfschifffah", "rt b"}},
           Case{"晚风从不停歇", 120, {"晚风从", "不停歇"}},
           Case{"", 100, {""}},
       }) {
    auto layout = layOutText(text, {.size = 36, .width = width, .breakWords = true});
    EXPECT_EQ(lines(layout), wanted) << text;
    for (float line : layout.lineWidths) EXPECT_TRUE(!width || line <= width) << text;
  }
}

TEST_F(TextTest, DirectionsMixOnOneLine) {
  // The text starts in Hebrew, so the line runs from right to left and its first word comes last
  // in the list.
  auto layout = layOutText("שלום <color=#F00>Pip</color> 12", {.size = 36});
  List<Text> fromTheLeft;
  float end = 0;
  for (const auto& piece : layout.pieces) {
    // Each piece must begin exactly where the one to its left ends, without a gap or an overlap.
    EXPECT_FLOAT_EQ(piece.place.x, end);
    end += piece.width;
    fromTheLeft.push_back(piece.run.text);
  }
  ASSERT_GE(fromTheLeft.size(), 3u);
  EXPECT_EQ(fromTheLeft.front(), "Pip");  // the number belongs to the word before it
  // A Hebrew letter has two bytes in UTF-8, so 8 bytes are the four letters. A space may follow
  // them in the same piece.
  EXPECT_EQ(fromTheLeft.back().substr(0, 8), "שלום");
  EXPECT_TRUE(layout.pieces.back().run.rightToLeft);
}

TEST_F(TextTest, EveryScriptHasItsFont) {
  for (const char* text : {"Съешь ещё этих мягких булок", "تم رفع المستوى إلى ١٢", "שלום", "नमस्ते दुनिया", "สวัสดีชาวโลก",
                           "获得金币", "こんにちは世界", "안녕하세요", "Xin chào thế giới", "გამარჯობა ★"})
    for (const auto& piece : layOutText(text, {.size = 36}).pieces) {
      ASSERT_TRUE(piece.run.font) << text;
      // plainText() serves here to turn UTF-8 into single UTF-16 units, which is what fonts::has()
      // is asked for.
      for (char16_t letter : plainText(piece.run.text).text) EXPECT_TRUE(fonts::has(*piece.run.font, letter)) << text;
    }
}

// The display font is too heavy for small letters. So it is only used from about size 25 on.
TEST_F(TextTest, LargeTextsAreInTheDisplayFontIfItHasAllTheirLetters) {
  struct Case {
    const char* text;
    float size;
    TextFit fit;
    bool isDisplay;
  };
  // The size decides, not the way of fitting: 26 is large enough, 24 isn't. A single letter that
  // the display font lacks moves the whole label to other fonts. So in the last case "Claim" isn't
  // in the display font either.
  for (auto [text, size, fit, isDisplay] : {
           Case{"Claim all", 52, TextFit::shrink, true},
           Case{"12,480\n+25%", 52, TextFit::overflow, true},
           Case{"Claim <color=#F00>all</color>", 52, TextFit::shrink, true},
           Case{"Claim all", 26, TextFit::shrink, true},
           Case{"Golden equipment\u00A0tokens", 26, TextFit::grow, true},
           Case{"Claim all", 24, TextFit::shrink, false},
           Case{"Draw a chain.", 30, TextFit::shrink, true},
           Case{"ARENA <color=#F00>CHEST</color>", 26, TextFit::grow, true},
           Case{"ARENA CHEST", 20, TextFit::grow, false},
           Case{"<b>Draw a chain.</b>", 34, TextFit::wrap, true},
           Case{"<b>Draw</b> a chain.", 24, TextFit::wrap, false},
           Case{"Draw a chain.", 52, TextFit::grow, true},
           Case{"Draw a chain.", 28, TextFit::wrap, true},
           Case{"Żółw", 52, TextFit::shrink, false},
           Case{"Забрать 12", 52, TextFit::shrink, false},
           Case{"Claim 🦀", 52, TextFit::shrink, false},
       }) {
    auto line = label(text, {1000, 200});
    line->setFontSize(size);
    line->setFit(fit);
    for (const auto& piece : line->layout().pieces)
      EXPECT_EQ(piece.run.font == fonts::display(), isDisplay) << text << ": " << piece.run.text;
  }
}

TEST_F(TextTest, AMessageOfAPlayerIsNotInTheDisplayFontEvenInCapitals) {
  auto message = label("GG", {1000, 200});
  message->setFit(TextFit::wrap);
  // First shows that this text does get the display font, so that the change below can only come
  // from setRichText().
  EXPECT_EQ(message->layout().pieces.at(0).run.font, fonts::display());
  message->setRichText(false);  // as for all texts that players have written
  EXPECT_NE(message->layout().pieces.at(0).run.font, fonts::display());
}

TEST_F(TextTest, TooLongTextShrinksThenBreaks) {
  auto text = label("Equipment tokens", {400, 50});
  text->setFontSize(30);
  // The width of the text in one line at its full size. The rooms below are parts of it, so the
  // test doesn't depend on the exact widths of the letters.
  float full = text->preferredSize().x;
  EXPECT_EQ(text->lineCount(), 1);

  // The less room there is, the smaller the text becomes, until two lines are better.
  text->object().setSize({full * 0.8f, 50});
  EXPECT_EQ(text->lineCount(), 1);
  text->object().setSize({full * 0.6f, 50});
  EXPECT_EQ(text->lineCount(), 1) << "a second line would run over";
  text->object().setSize({full * 0.45f, 50});
  EXPECT_EQ(text->lineCount(), 2) << "one line would be too small to read";
  // As wide as the room that gave one line before, but 16 higher. Now a second line fits, and it
  // is preferred to smaller letters.
  text->object().setSize({full * 0.6f, 66});
  EXPECT_EQ(text->lineCount(), 2);

  // In the same room, overflow neither breaks nor needs to fit, while wrap breaks the line again.
  text->setFit(TextFit::overflow);
  EXPECT_EQ(text->lineCount(), 1);
  text->setFit(TextFit::wrap);
  EXPECT_EQ(text->lineCount(), 2);
  text->setText("Tokens");
  EXPECT_EQ(text->lineCount(), 1);
  EXPECT_GT(text->preferredSize(50).y, text->preferredSize().y);
}

TEST_F(TextTest, ALongNameIsBrokenIfThereIsRoomForTwoLines) {
  // There is no space at which this name could break, so two lines are only possible by dividing
  // the word.
  const Text name(16, 'M');
  EXPECT_EQ(label(name, {250, 90})->lineCount(), 2);
  EXPECT_EQ(label(name, {250, 40})->lineCount(), 1);
}

TEST_F(TextTest, GrowingTextFillsItsRoomUpToTheFullSize) {
  auto text = label("Grand storm coil with a long name.", {0, 0});
  text->setFit(TextFit::grow);
  text->setFontSize(80);
  // Measures what is really drawn, from the leftmost to the rightmost corner of the letters. The
  // room stays as it was set last, so a lineCount() after a call belongs to the room of that call.
  auto shownSize = [&](Vec2 room) {
    text->object().setSize(room);
    DrawList list;
    list.build(Scene::current().root());
    // The left edge starts far to the right, so that the first corner replaces it. Heights aren't
    // measured and stay 0.
    Box all{{1e9f, 1e9f}, {}};
    for (const auto& vertex : list.vertices())
      all = {{std::min(all.min.x, vertex.place.x), 0}, {std::max(all.max.x, vertex.place.x), 0}};
    return all.max.x - all.min.x;
  };
  EXPECT_EQ(text->lineCount(), 1);
  float full = shownSize({3000, 120});
  EXPECT_LE(shownSize({600, 110}), 600 * 1.02f);
  EXPECT_GT(text->lineCount(), 1);
  // A room just as wide as the preferred size must not make the text smaller. Without std::ceil(),
  // rounding could leave it a trace too narrow.
  EXPECT_EQ(shownSize({std::ceil(text->preferredSize().x), 300}), full);
  EXPECT_EQ(text->lineCount(), 1);
}

TEST_F(TextTest, WithoutALimitForTheHeightTheLettersKeepTheirSize) {
  auto text = label("Grand storm coil with a long name", {300, 0});
  text->setFit(TextFit::grow);
  EXPECT_GT(text->lineCount(), 1);

  // With plenty of width nothing has to break or shrink, so this label gives the size to compare
  // with.
  auto sameInOneLine = label("Grand storm coil with a long name", {3000, 0});
  sameInOneLine->setFit(TextFit::grow);
  EXPECT_EQ(sameInOneLine->lineCount(), 1);
  EXPECT_EQ(text->layout().size, sameInOneLine->layout().size);
}

TEST_F(TextTest, EmojiAreOnePictureEachAndKeepTheirColours) {
  // Except for the crab, these consist of several code points, such as a hand with a skin tone or
  // two letters that form a flag. They must still become one letter with one picture.
  for (const char* emoji : {"🦀", "❤️", "👍🏽", "👩‍🚀", "🇸🇪"}) {
    auto layout = layOutText(fmt::format("Pip{} 12", emoji), {.size = 36});
    // The pieces are "Pip", the emoji, and the rest with the number. The text after the emoji must
    // return to the font before it.
    ASSERT_EQ(layout.pieces.size(), 3u) << emoji;
    EXPECT_EQ(layout.pieces[2].run.font, layout.pieces[0].run.font);

    // An emoji has no outline.
    EXPECT_TRUE(layout.pieces[1].letters({.size = 36, .outline = 3}).empty());
    const auto& letters = layout.pieces[1].letters({.size = 36});
    ASSERT_EQ(letters.size(), 1u) << emoji;
    EXPECT_TRUE(letters[0].hasColors);

    // Red and blue differ clearly in many pixels, so the picture isn't grey.
    auto colors = letters[0].picture->paint().colors;
    auto isColourful = [](uint32_t color) {
      // Red is the lowest byte and blue the third. In a grey pixel both would be equal.
      return std::abs(static_cast<int>(color & 255) - static_cast<int>(color >> 16 & 255)) > 40;
    };
    EXPECT_GT(std::count_if(colors.begin(), colors.end(), isColourful), 100) << emoji;
  }
}

// Clocks and counters change their texts all the time. So a new text must be cheap if its letters have been
// painted before.
TEST_F(TextTest, NewTextsOfKnownLettersPaintNothing) {
  auto counter = label("0123456789", {1000, 60});
  counter->setFontSize(60);
  counter->setOutline({0, 0, 0, 1});
  DrawList list;
  // This paints all ten digits, filled and outlined, in the size that the loop uses. The loop then
  // builds its lists without painting, so anything still unpainted would show up in the last call.
  list.build(Scene::current().root());
  Atlas::current().paintPlaced([](int, int, int, const Pixels&) {});
  for (int i = 1000; i < 2000; ++i) {
    counter->setText(std::to_string(i));
    list.build(Scene::current().root());
    constexpr size_t digits = 4, layers = 2, corners = 4;  // each digit is drawn twice: its outline and its filling
    ASSERT_EQ(list.vertices().size(), digits * layers * corners);
  }
  Atlas::current().paintPlaced([](int, int, int, const Pixels&) { ADD_FAILURE() << "a letter was painted"; });
}

TEST_F(TextTest, ManySizesAndEndlessWordsStayWithinTheBudgetAndOpenNoFurtherFiles) {
  // Counts the open files of this process, as Linux lists them. Reading the folder opens one
  // itself, but it does so in both counts, so they can be compared.
  auto openFiles = [] { return std::distance(std::filesystem::directory_iterator("/proc/self/fd"), {}); };
  auto text = label("こんにちは " + Text(3000, 'W'), {1000, 60});
  text->setFit(TextFit::overflow);
  // Keeps the start of the endless line inside the label, so that there is something to draw in
  // every size.
  text->setAlign(TextAlign::left);
  text->setOutline({0, 0, 0, 1});
  auto before = openFiles();
  DrawList list;
  // These are 297 sizes, from 10 to 898. Nothing is painted in between, so merely placing the
  // letters must already keep the atlas within its budget.
  for (float size = 10; size < 900; size += 3) {
    text->setFontSize(size);
    list.build(Scene::current().root());
    ASSERT_FALSE(list.vertices().empty());
    ASSERT_LE(Atlas::current().height(), Atlas::budget()) << size;
  }
  EXPECT_EQ(openFiles(), before) << "a font must not open its file again for each size";
}
}  // namespace
