// Breaks a text into lines, and each line into pieces that can be drawn. A piece has one font, one direction and
// one colour.
//
//   TextLayout layout = layOutText("Damage <b>12</b>", {.size = 36, .width = 200});    in design pixels
//   fonts::Pen pen{.size = 36 * Screen::current().scale()};                            in pixels
//   for (const TextPiece& piece : layout.pieces)
//     for (const fonts::Letter& letter : piece.letters(pen)) …                         a picture of each letter
//
// TextPiece::place says where the piece's baseline starts, in design pixels. Letter::corner leads from there to the
// upper left corner of the letter's picture, in pixels of the screen. So divide `corner` by the screen's scale
// first. Its y counts upwards, but that of `place` counts down from the top of the text. Label draws and measures its
// text this way.
#pragma once
#include "engine/core/color.h"
#include "engine/draw/font.h"

constexpr float usualLineHeight = 1.355f;  // for letters of the size 1

struct TextFormat {
  float size = 36;          // of the letters, in design pixels
  bool bold = true;
  bool isDisplay = false;   // uses the display font, if that has every letter of the text
  bool richText = true;     // the text has tags (rich_text.h)
  float width = 0;          // lines are broken at this width; 0: only where the text has a line break
  bool breakWords = false;  // also breaks words that are too wide for a line
  float lineHeight = 0;     // 0: usualLineHeight
};

struct TextPiece {
  fonts::Run run;
  fonts::Shape shape;
  bool colored = false;  // a <color> tag sets its colour
  Color color;
  int line = 0;
  Vec2 place;  // of its baseline's left end: x from the start of the line, y down from the text's top
  float width = 0;
  size_t start = 0, end = 0;  // its place in the text without tags, in UTF-16 units

  // Returns the pictures of the piece's letters. The piece keeps them until letters() is called with another pen.
  const std::vector<fonts::Letter>& letters(const fonts::Pen& pen) const;

  // A result of letters(), and the pen for which it is valid.
  struct KnownLetters {
    fonts::Pen pen;
    std::vector<fonts::Letter> letters;
  };
  mutable KnownLetters filled, outlined;  // the last results for the letters and for their outlines
};

struct TextLayout {
  List<TextPiece> pieces;   // in each line from left to right
  List<float> lineWidths;
  List<size_t> lineStarts;  // where each line starts in the text without its tags, in UTF-16 units
  float size = 0;           // of the letters, in design pixels
  float lineHeight = 0;

  Vec2 box() const;             // the size of the whole text
  void keepLines(size_t most);  // removes all further lines, but never the first one
  // Returns where to draw the text cursor: its distance from the left end of the line. `cursor` is its place in the
  // text without tags: the number of UTF-16 units before it.
  float caret(int line, size_t cursor) const;
};

TextLayout layOutText(const Text& text, const TextFormat& format);

// Returns whether the display font has every letter of the text. If not, the whole text is shown in another font.
bool isInDisplayFont(std::u16string_view text);
